using Vrell.Update;

namespace Kestrane.Tarnhold;

/// <summary>Looks for an update in the store, fetches it and has it installed. A failure is logged, and reads as "no".</summary>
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

    /// <summary>The answer if it is a success.</summary>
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
