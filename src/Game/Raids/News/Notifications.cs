using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Shows on the page of the open tab what other players have done, one notification at a time.</summary>
public sealed class Notifications : Component
{
    /// <summary>The entry of a notification's data that is called when the player has had time to read it.</summary>
    internal const string SEEN = "seen";

    [SceneData] internal List<NotificationDictionary> notificationDictionary = [];

    /// <summary>The seconds between two checks for waiting notifications.</summary>
    [SceneData] internal float notificationDelaySeconds;

    /// <summary>Notifications wait while this is false.</summary>
    internal Func<bool> canShow = () => true;

    /// <summary>Something lies over the notifications.</summary>
    internal Func<bool> isCovered = () => false;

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
                Show(next).Forget("Showing a notification");
            await Clock.Delay(notificationDelaySeconds, UntilDestroyed);
        }
    }

    /// <summary>A notification that has to be seen leaves when something covers it, and comes again.</summary>
    private async Task Show(Dictionary<string, object?> data)
    {
        if (Find(data) is not { } notification)
            return;

        Task closing = notification.Open(data);
        if (data.GetValueOrDefault(SEEN) is Action tellSeen)
        {
            await Clock.WaitWhile(() => !closing.IsCompleted && !isCovered(), UntilDestroyed);
            if (closing.IsCompleted)
                tellSeen();
            else
            {
                _notificationsData.Enqueue(data);
                notification.Dismiss();
            }
        }

        await closing;
    }

    private Notification? Find(Dictionary<string, object?> data) =>
        notificationDictionary.Find(row => data.GetValueOrDefault("notification_code") is NotificationId code && row.Id == (int)code).notification;
}
