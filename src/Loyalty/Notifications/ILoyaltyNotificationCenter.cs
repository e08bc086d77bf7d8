namespace Brumedo.Loyalty.Notifications;

/// <summary>Knows how many of the program's notifications the player hasn't read.</summary>
public interface ILoyaltyNotificationCenter
{
    /// <summary>Raised with the new count when it differs from the last one, which is 0 at first.</summary>
    event Action<int>? NotificationCountChanged;

    /// <summary>Asks at once, then again and again.</summary>
    void StartTracking();
    void StopTracking();

    /// <summary>Asks now.</summary>
    Task<int> GetCurrentCountAsync(CancellationToken cancellation = default);
}
