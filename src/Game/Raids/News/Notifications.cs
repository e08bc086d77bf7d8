using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Shows on the page of the open tab what other players have done, one notification at a time.</summary>
public sealed class Notifications : Component
{
    [SceneData] internal List<NotificationDictionary> notificationDictionary = [];

    /// <summary>The seconds between two checks for waiting notifications.</summary>
    [SceneData] internal float notificationDelaySeconds;

    /// <summary>Notifications wait while this is false.</summary>
    internal Func<bool> canShow = () => true;

    private readonly Queue<Dictionary<string, object?>> _notificationsData = [];

    public void ShowNotification(Dictionary<string, object?> dictionary) => _notificationsData.Enqueue(dictionary);

    /// <summary>Returns the data of a notification of that kind that isn't shown yet, so that more can be added to it.</summary>
    internal Dictionary<string, object?>? FindWaiting(int code) =>
        _notificationsData.FirstOrDefault(waiting => waiting.GetValueOrDefault("notification_code") is NotificationId known && (int)known == code);

    public void Render() => notificationRoutine().Forget("Showing notifications");

    private async Task notificationRoutine()
    {
        while (true)
        {
            if (canShow() && !notificationDictionary.Exists(row => row.notification.IsShown) && _notificationsData.TryDequeue(out var next))
                Find(next)?.Open(next).Forget("Showing a notification");
            await Clock.Delay(notificationDelaySeconds, UntilDestroyed);
        }
    }

    private Notification? Find(Dictionary<string, object?> data) =>
        notificationDictionary.Find(row => data.GetValueOrDefault("notification_code") is NotificationId code && row.Id == (int)code).notification;
}
