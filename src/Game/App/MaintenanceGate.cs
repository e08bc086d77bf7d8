using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Blocks the game while the server is under maintenance, and lets players in when that is over.</summary>
internal sealed class MaintenanceGate(Uri contentHost, GameHost host)
{
    private const float SECONDS_BEFORE_RECHECK = 60f;

    public async Task WaitUntilOpen(CancellationToken cancellation)
    {
        using var web = new WebRequests(host);
        MaintenanceData data = await Check(web) ?? new MaintenanceData();
        if (!data.is_game_down)
            return;

        NetworkUIManager networkUi = NetworkUIManager.Of(host);
        await Show(networkUi, data);
        await networkUi.ToggleMaintenancePopup(true);
        try
        {
            while (data.is_game_down)
            {
                await host.Clock.Delay(SECONDS_BEFORE_RECHECK, cancellation);

                // If the check fails, the last answer stays valid.
                data = await Check(web) ?? data;
                await Show(networkUi, data);
            }
        }
        finally
        {
            await networkUi.ToggleMaintenancePopup(false);
        }
    }

    private async Task<MaintenanceData?> Check(WebRequests web)
    {
        try
        {
            return await web.LoadJsonFromUrl<MaintenanceData>(
                new Uri(contentHost, "configurations/maintenance_data.json").AbsoluteUri);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The maintenance file can't be read: {failure.Message}");
            return null;
        }
    }

    private Task Show(NetworkUIManager networkUi, MaintenanceData data) =>
        networkUi.UpdateMaintenancePopup(data.show_timer, GetRemainingTimeInSeconds(data.end_time), data.text);

    /// <summary>Returns the time until the end of the maintenance; 0 when it is over, or when the text isn't a date.</summary>
    private int GetRemainingTimeInSeconds(string endTime)
    {
        if (!DateTimeOffset.TryParse(endTime, CultureInfo.InvariantCulture, DateTimeStyles.AssumeLocal, out DateTimeOffset end))
            return 0;

        double seconds = (end - host.Clock.Provider.GetUtcNow()).TotalSeconds;
        return (int)Math.Clamp(seconds, 0d, int.MaxValue);
    }
}
