/*
 * Runs the age check and, on Denied or Unknown, shows a popup, quits the app and keeps the caller
 * waiting. Verified and Failed let the player go on, as do a device without age signals and a
 * configuration that turns the check off. A flag in the preferences keeps the report of a block
 * from being sent twice.
 */
using Kestrane.AgeRange;
using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Blocks the game for users who are too young according to their device. Desktops have no such information.</summary>
public sealed class PlatformAgeGateManager(
    Popups popups, AgeRangeConfiguration configuration, PlatformServices platform, Uri contentHost, GameHost host)
{
    /// <summary>
    /// Changing this text would make installations that have already reported a block report it
    /// again.
    /// </summary>
    private const string AGE_RANGE_EVENT_SAVE_KEY = "platform_age_blocked_event_sended";

    private static readonly TimeSpan cacheExpiration = TimeSpan.FromDays(7);

    /// <summary>Completes when the player may go on. A failure doesn't block the player.</summary>
    public async Task CheckForPlatformAgeGate()
    {
        if (platform.AgeSignals is not { } signals || !configuration.android_enabled)
            return;

        try
        {
            AgeRangeStatus status = await new AgeRangeService(signals, cacheExpiration, host).VerifyAge();
            if (status == AgeRangeStatus.Denied)
                await Block(status, "ageFailPopup");
            else if (status == AgeRangeStatus.Unknown)
                await Block(status, "ageFailPlatformPopup");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("Asking the device for its user's age", failure);
        }
    }

    private async Task Block(AgeRangeStatus status, string popupId)
    {
        SendBlockedOnce(status);

        // When no such popup is found, the player is still blocked: the app quits without an
        // explanation.
        if (await popups.FindAsync(popupId) is AgeGateFailedPopup popup)
        {
            popup.Render(false);
            popup.redirectSupportButton.OnRedirect.Add(address => platform.Links.Open(new Uri(contentHost, address)));
            await popups.OpenAndBlockUntilDeactivated(popup);
        }

        host.App.Quit();
        // Keeps the caller from going on if Quit returns before the app has ended. The wait ends
        // only by cancellation, which the filter in CheckForPlatformAgeGate lets through.
        await Task.Delay(Timeout.InfiniteTimeSpan, host.Clock.Provider, popups.UntilDestroyed);
    }

    private void SendBlockedOnce(AgeRangeStatus status)
    {
        if (host.Preferences.Has(AGE_RANGE_EVENT_SAVE_KEY))
            return;

        // Set before sending, so a failed send isn't repeated. A later block with the other status
        // isn't reported either.
        host.Preferences.SetInt(AGE_RANGE_EVENT_SAVE_KEY, 1);
        EventsManager.Instance.SendEventWithoutPiiNow(new Dictionary<string, string>
        {
            ["event"] = "user_blocked",
            ["status"] = status.ToString()
        }).Forget("Reporting a player who is too young");
    }
}
