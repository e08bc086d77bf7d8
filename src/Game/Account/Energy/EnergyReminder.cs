/*
 * Works on each pause and resume that the notification manager raises. Update asks the delegate
 * for the remaining seconds, stores them in the shared config, then schedules or cancels with that
 * config.
 */
namespace Kestrane.Tarnhold;

/// <summary>Schedules a notification for the time when the player has all steps, while the game is in the background.</summary>
internal sealed class EnergyReminder : IDisposable
{
    private readonly INotificationManager notifications;
    private readonly LocalNotificationConfig config;
    private readonly Func<int> secondsToFullEnergy;

    public EnergyReminder(INotificationManager notifications, LocalNotificationConfig config, Func<int> secondsToFullEnergy)
    {
        this.notifications = notifications;
        this.config = config;
        this.secondsToFullEnergy = secondsToFullEnergy;
        notifications.OnApplicationPaused += Update;
    }

    public void Dispose() => notifications.OnApplicationPaused -= Update;

    private void Update(bool isPaused)
    {
        // The wait is measured at the moment of pausing, so the config must be filled before it is
        // scheduled.
        config.secondsToWait = secondsToFullEnergy();

        // A result of 0 means no countdown is running, so a pause then cancels instead of
        // scheduling.
        if (isPaused && config.secondsToWait > 0)
            notifications.ScheduleLocalNotification(config);
        else
            notifications.UnscheduleLocalNotification(config);
    }
}
