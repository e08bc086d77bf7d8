namespace Kestrane.Tarnhold;

/// <summary>Messages of the device, also while the game is away.</summary>
public interface INotificationManager
{
    /// <summary>True when the game goes into the background, false when it is back.</summary>
    event Action<bool>? OnApplicationPaused;

    /// <summary>The device can say something while the game is in the background.</summary>
    bool CanRemind { get; }

    /// <summary>Missing when the backend has none of that kind.</summary>
    LocalNotificationConfig? GetLocalNotificationConfig(LocalNotificationId id);
    void ScheduleLocalNotification(LocalNotificationConfig config);
    void UnscheduleLocalNotification(LocalNotificationConfig config);

    /// <summary>Someone who has shut themselves out isn't called back into the game.</summary>
    void UpdateInGameNotificationsOnSelfExclusion(bool isBanned);
}
