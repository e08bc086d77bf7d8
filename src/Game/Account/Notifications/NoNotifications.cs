/*
 * Fulfils INotificationManager without doing anything: no configuration is ever found, and
 * scheduling or cancelling has no effect.
 */
namespace Kestrane.Tarnhold;

/// <summary>The game sends no notifications.</summary>
public sealed class NoNotifications : INotificationManager
{
    /// <summary>
    /// The empty accessors discard handlers, so subscribers are never called or kept alive.
    /// </summary>
    public event Action<bool>? OnApplicationPaused { add { } remove { } }

    public bool CanRemind => false;

    public LocalNotificationConfig? GetLocalNotificationConfig(LocalNotificationId id) => null;
    public void ScheduleLocalNotification(LocalNotificationConfig config) { }
    public void UnscheduleLocalNotification(LocalNotificationConfig config) { }
    public void UpdateInGameNotificationsOnSelfExclusion(bool isBanned) { }
}
