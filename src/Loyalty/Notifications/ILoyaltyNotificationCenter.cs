namespace Brumedo.Loyalty.Notifications;

/// <summary>Counts the program's notifications that the player hasn't read.</summary>
public interface ILoyaltyNotificationCenter
{
    /// <summary>Raised with the new count when it has changed. It is 0 at first.</summary>
    event Action<int>? NotificationCountChanged;

    /// <summary>Reads the count now, and then at regular intervals.</summary>
    void StartTracking();
    void StopTracking();

    /// <summary>Reads the count from the gateway.</summary>
    Task<int> GetCurrentCountAsync(CancellationToken cancellation = default);
}
