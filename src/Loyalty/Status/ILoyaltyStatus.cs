namespace Brumedo.Loyalty.Status;

/// <summary>The player's status in the program, from the gateway's last answer.</summary>
public interface ILoyaltyStatus
{
    /// <summary><see cref="LoyaltyStatusInfo.Empty"/> before the first answer.</summary>
    LoyaltyStatusInfo Current { get; }

    /// <summary>Raised after every answer, whether anything has changed or not.</summary>
    event Action<LoyaltyStatusInfo>? Changed;

    /// <summary>Follows <see cref="Changed"/>, with the new points.</summary>
    event Action<int>? RedeemPointsChanged;

    /// <summary>Asks the gateway. Calls during a running request share its answer.</summary>
    Task RefreshAsync(CancellationToken cancellation = default);
}
