namespace Kestrane.Tarnhold;

/// <summary>Local notifications, which the device shows while the game is in the background.</summary>
public interface INotificationManager
{
    /// <summary>True when the game goes into the background, false when it is back.</summary>
    event Action<bool>? OnApplicationPaused;

    /// <summary>Whether the device can show notifications while the game is in the background.</summary>
    bool CanRemind { get; }

    /// <summary>Null when the server configures no notification with this id.</summary>
    LocalNotificationConfig? GetLocalNotificationConfig(LocalNotificationId id);
    void ScheduleLocalNotification(LocalNotificationConfig config);
    void UnscheduleLocalNotification(LocalNotificationConfig config);

    /// <summary>A player who has excluded themselves from the game gets no notifications.</summary>
    void UpdateInGameNotificationsOnSelfExclusion(bool isBanned);
}
