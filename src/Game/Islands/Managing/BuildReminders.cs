/*
 * Schedules device notifications when the game is paused and withdraws them when it resumes. The
 * constructor picks the configurations and subscribes to the pause event; from then on Update does
 * the work, asking IsDue whether a configuration's rules fit the player's level and the island.
 * Dispose ends the subscription.
 */
using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Sends a notification on the device while the game is in the background, when the player's coins pay for building.</summary>
internal sealed class BuildReminders : IDisposable
{
    private readonly IslandsManager islands;
    private readonly Player player;
    private readonly INotificationManager notifications;
    private readonly LocalNotificationConfig[] configs;

    public BuildReminders(IslandsManager islands, Player player, INotificationManager notifications)
    {
        this.islands = islands;
        this.player = player;
        this.notifications = notifications;
        // An id without a configuration gives null, which OfType drops. Whether a configuration is
        // active is checked only here, not at each pause.
        configs =
        [
            .. new[] { LocalNotificationId.BuildItem, LocalNotificationId.BuildIsland }
                .Select(notifications.GetLocalNotificationConfig).OfType<LocalNotificationConfig>().Where(config => config.isActive)
        ];
        notifications.OnApplicationPaused += Update;
    }

    public void Dispose() => notifications.OnApplicationPaused -= Update;

    private void Update(bool isPaused)
    {
        foreach (LocalNotificationConfig config in configs)
        {
            // On return each configuration is withdrawn without asking the rules, since level and
            // coins may no longer match those at the pause.
            if (!isPaused)
                notifications.UnscheduleLocalNotification(config);
            else if (IsDue(config.rules))
                notifications.ScheduleLocalNotification(config);
        }
    }

    /// <summary>
    /// A missing startLevel converts from null to 0 and a missing endLevel becomes int.MaxValue, so
    /// neither limits the level. A missing allItems counts as false, which fits only while the
    /// island is not ready for purchase as a whole.
    /// </summary>
    private bool IsDue(Dictionary<string, object?> rules) =>
        islands.AvailableItems > 0
        && player.Level >= Convert.ToInt32(rules.GetValueOrDefault("startLevel"), CultureInfo.InvariantCulture)
        && player.Level <= Convert.ToInt32(rules.GetValueOrDefault("endLevel", int.MaxValue), CultureInfo.InvariantCulture)
        && islands.IsIslandReadyForPurchase() == Convert.ToBoolean(rules.GetValueOrDefault("allItems"), CultureInfo.InvariantCulture);
}
