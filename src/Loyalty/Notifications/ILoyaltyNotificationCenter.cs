namespace Brumedo.Loyalty.Notifications;

/// <summary>Knows how many of the program's notifications the player hasn't read.</summary>
public interface ILoyaltyNotificationCenter
{
    /// <summary>With the new count, whenever it differs from the one told last. That is 0 at first.</summary>
    event Action<int>? NotificationCountChanged;

    /// <summary>Asks at once, then again and again.</summary>
    void StartTracking();
    void StopTracking();

    /// <summary>Asks now.</summary>
    Task<int> GetCurrentCountAsync(CancellationToken cancellation = default);
}
