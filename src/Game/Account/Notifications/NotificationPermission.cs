using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Asks players who have notifications switched off whether they want them, and keeps the game's switches in step with what the device allows.
/// </summary>
public sealed class NotificationPermission(
    NotificationManager notifications, MainMenuManager mainMenu, Player player, TitleData titleData, IReminders reminders) : IFeature
{
    private const string POPUP_ID = "push_notification", LEVEL = "Level";

    private Router router = null!;
    private Triggers triggers = new([]);

    /// <summary>Both the device and the player's switches allow notifications.</summary>
    public bool IsNotificationEnabled => reminders.IsAllowed && notifications.IsEverythingOn;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        triggers = new Triggers(titleData.GetDeserializedValue<PushNotificationConfig>("push_notification_trigger")?.triggers);
        mainMenu.OnSettingsOpened += CheckSwitches;
        mainMenu.OnNotificationSwitched += CheckDevice;
    }

    /// <summary>Whether this moment matches one of the server's triggers for the question.</summary>
    public bool IsActivatedByEventConfig(EventType moment, Dictionary<string, object?>? properties) =>
        triggers.ArePropertiesMet(moment.ToString(), new Dictionary<string, object?>(properties ?? []) { [LEVEL] = player.GetLevel() });

    public async Task<PopUp?> RenderPopup(EventType moment)
    {
        if (await router.popUps.FindAsync(POPUP_ID) is not AreYouSurePopup popup)
            return null;

        string answer = "Maybe_Later";
        return popup
            .WhileOpen(popup.OnConfirmButton, () =>
            {
                answer = "Yes";
                Allow();
            })
            .OnceClosed(() => Send("popups", "push_notification_popup_opened",
                ("popup_type", "allow_push_notifications"), ("triggered_by", moment), ("action_taken", answer)));
    }

    private void Allow()
    {
        if (!notifications.IsEverythingOn)
            Switch(isOn: true);
        if (!reminders.IsAllowed)
            reminders.AskToBeAllowed();
    }

    private void Switch(bool isOn)
    {
        notifications.Switch(isOn);
        player.UpdateSettings(!isOn, !isOn);
    }

    /// <summary>Turns the switches off if the device blocks notifications, so that they don't promise any.</summary>
    private void CheckSwitches()
    {
        if (!reminders.IsAllowed)
            Switch(isOn: false);
    }

    private void CheckDevice(bool isOn)
    {
        if (isOn && !reminders.IsAllowed)
            reminders.AskToBeAllowed();
    }

    private sealed record PushNotificationConfig(List<Trigger>? triggers);
}
