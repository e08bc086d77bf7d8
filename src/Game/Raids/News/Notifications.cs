using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Says on the board what others have done, one after the other, and only where it can be seen.</summary>
public sealed class Notifications : Component
{
    [SceneData] internal List<NotificationDictionary> notificationDictionary = [];

    /// <summary>So often it is looked whether there is something to say.</summary>
    [SceneData] internal float notificationDelaySeconds;

    /// <summary>While it says no, all waits.</summary>
    internal Func<bool> canShow = () => true;

    private readonly Queue<Dictionary<string, object?>> _notificationsData = [];

    public void ShowNotification(Dictionary<string, object?> dictionary) => _notificationsData.Enqueue(dictionary);

    public void Render() => notificationRoutine().Forget("Saying what others have done");

    private async Task notificationRoutine()
    {
        while (true)
        {
            if (canShow() && !notificationDictionary.Exists(row => row.notification.IsShown) && _notificationsData.TryDequeue(out var next))
                Find(next)?.Open(next).Forget("Saying what somebody has done");
            await Clock.Delay(notificationDelaySeconds, UntilDestroyed);
        }
    }

    private Notification? Find(Dictionary<string, object?> data) =>
        notificationDictionary.Find(row => data.GetValueOrDefault("notification_code") is NotificationId code && row.Id == (int)code).notification;
}
