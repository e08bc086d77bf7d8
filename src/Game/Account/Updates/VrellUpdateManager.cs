using Vrell.Update;

namespace Kestrane.Tarnhold;

/// <summary>Finds, downloads and installs updates from the store. A failure is logged and counts as "no update".</summary>
public sealed class VrellUpdateManager(IVrellAppUpdateManager updater, GameHost host)
{
    public VrellUpdateStatus Status { get; private set; }

    public async Task<bool> CheckAppUpdate()
    {
        if (await Try(updater.CheckAppUpdate, "Looking for an update") is not CheckAppUpdateResponse answer)
            return false;

        Status = answer.UpdateAvailable ? VrellUpdateStatus.ReadyToDownloadUpdate : VrellUpdateStatus.UpToDate;
        return answer.UpdateAvailable;
    }

    public async Task PreLoadUpdate()
    {
        if (await Try(updater.PreloadUpdate, "Fetching the update") != null)
            Status = VrellUpdateStatus.ReadyToInstallUpdate;
    }

    public async Task<bool> PerformUpdate(bool needConfirmation) =>
        await Try(() => updater.PerformUpdate(needConfirmation), "Installing the update") != null;

    /// <summary>The response if it was successful, otherwise null.</summary>
    private async Task<CommonResponse?> Try<T>(Func<Task<T>> ask, string doing) where T : CommonResponse
    {
        try
        {
            T answer = await ask();
            if (answer.IsSuccessResponse)
                return answer;

            host.Report($"{doing}: the store answered {answer.ResponseCode}");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report(doing, failure);
        }

        return null;
    }
}
