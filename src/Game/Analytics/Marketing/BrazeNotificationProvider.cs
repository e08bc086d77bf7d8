/*
 * Decides when to ask for notification permission and keeps the player's attributes in the push
 * kit up to date. The constructor subscribes to focus and player events, and Init then either asks
 * at once or waits for the end of the tutorial. Ask and ChangeFocus work together through
 * focusGain: the first waits on it, the second completes it.
 */
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Asks the player for the device's permission to send notifications, and tells the messaging service who the player is. Desktops have neither.
/// </summary>
internal sealed class BrazeNotificationProvider : IFeature, IDisposable
{
    private const string ASKS_BEFORE_TUTORIAL = "push_popup_device_notification_before_tutorial";

    private readonly IPushKit? kit;
    private readonly IReminders reminders;
    private readonly Player player;
    private readonly TitleData titleData;
    private readonly GameHost host;
    private TaskCompletionSource? focusGain;

    public BrazeNotificationProvider(PlatformServices platform, Player player, TitleData titleData, GameHost host)
    {
        (kit, reminders, this.player, this.titleData, this.host) = (platform.Push, platform.Reminders, player, titleData, host);
        // This stands before the check for the kit because Ask needs the focus but only uses the
        // reminders, not the kit.
        host.App.OnFocusChanged += ChangeFocus;
        if (kit == null)
            return;

        // No unsubscribing: the player object ends together with this one.
        player.OnLoginResult += (login, level) =>
        {
            // The id and the attributes are sent in separate Try calls, so a failure to set the
            // user doesn't keep the attributes from being sent.
            Try("login_player_failed", () => kit.SetUser(login.PlayerId));
            Describe(("level", level), ("first_login", login.Created), ("last_login", Now), ("is_incent", player.statistics["is_incent"] != 0),
                ("total_purchase", player.statistics["total_purchase"]));
        };
        player.OnLevelChanged.Add(() => Describe(("level", player.Level)));
        player.OnPurchaseStatisticUpdated += () => Describe(("total_purchase", player.statistics["total_purchase"]), ("last_purchase", Now));
    }

    /// <summary>
    /// A missing or unreadable value counts as false, and so does "1", because only the words true
    /// and false are parsed. The title data must be loaded before this is read.
    /// </summary>
    private bool AsksBeforeTutorial => bool.TryParse(titleData.Data!.GetValueOrDefault(ASKS_BEFORE_TUTORIAL), out bool isWanted) && isWanted;
    private DateTime Now => host.Clock.Provider.GetUtcNow().UtcDateTime;

    void IFeature.Init()
    {
        // New players are asked after the tutorial, unless the server wants it earlier.
        if (player.IsInTutorial && !AsksBeforeTutorial)
            player.OnIsInTutorialChange += AskAfterTutorial;
        else
            AskWhereNeeded();
    }

    public void Dispose() => host.App.OnFocusChanged -= ChangeFocus;

    private void AskAfterTutorial(bool isInTutorial)
    {
        if (!isInTutorial)
            AskWhereNeeded();
    }

    private void AskWhereNeeded()
    {
        if (!reminders.IsAllowed)
            Ask().Forget("Asking whether the device may notify the player");
    }

    /// <summary>The system's question takes the focus. When the focus is back, the player has answered.</summary>
    private async Task Ask()
    {
        try
        {
            // The source must exist before the question appears, or a quick return of the focus
            // would find nothing to complete.
            focusGain = new TaskCompletionSource();
            reminders.AskToBeAllowed();
            // Permission may be there as soon as the call returns, and then there is no focus
            // change to wait for.
            if (!reminders.IsAllowed)
                await focusGain.Task;
            Send("push_notifications", "push_notification_authorization", ("response", reminders.IsAllowed));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Send("push_notifications", "push_notification_authorization_failed", ("error", failure.Message));
        }
    }

    private void ChangeFocus(bool hasFocus)
    {
        // The focus returns many times in a session, and TrySetResult ignores the repeats where
        // SetResult would throw. Before the first question there is no source.
        if (hasFocus)
            focusGain?.TrySetResult();
    }

    /// <summary>
    /// The kit can't be null here, because the callers are subscribed only after the constructor's
    /// check. If one attribute throws, those after it in the same call are left out.
    /// </summary>
    private void Describe(params (string Key, object Value)[] attributes) => Try("userAddTags_failed", () =>
    {
        foreach ((string key, object value) in attributes)
            kit!.SetAttribute(key, value);
    });

    private static void Try(string failureName, Action call)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            Send("push_notifications", "push_notification_" + failureName, ("error", failure.Message));
        }
    }
}
