namespace Brumedo.Loyalty.Status;

/// <summary>The player's status in the program, from the gateway's last response.</summary>
public interface ILoyaltyStatus
{
    /// <summary>The last status; <see cref="LoyaltyStatusInfo.Empty"/> before the first response.</summary>
    LoyaltyStatusInfo Current { get; }

    /// <summary>Raised after every response, even if nothing has changed.</summary>
    event Action<LoyaltyStatusInfo>? Changed;

    /// <summary>Raised after <see cref="Changed"/> with the player's points, if their number has changed.</summary>
    event Action<int>? RedeemPointsChanged;

    /// <summary>Reads the status from the gateway. Calls during a running request share its response.</summary>
    Task RefreshAsync(CancellationToken cancellation = default);
}
