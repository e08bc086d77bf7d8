namespace Brumedo.Loyalty.Status;

public sealed class LoyaltyStatusInfo
{
    /// <summary>The status before the first response.</summary>
    public static readonly LoyaltyStatusInfo Empty = new() { CurrentTierLevel = -1 };

    public int CurrentTierLevel { get; init; }
    public int StatusCredits { get; init; }
    public int RedeemPoints { get; init; }
    public int NextTierLevel { get; init; }
    public int StatusCreditsToNextTier { get; init; }

    /// <summary>The time at which the points expire; the end of the year 9999 for points that don't.</summary>
    public DateTimeOffset RedeemPointsExpiresAt { get; init; }
    public DateTimeOffset CurrentTierExpiresAt { get; init; }
}
