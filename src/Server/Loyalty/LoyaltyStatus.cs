namespace Kestrane.Server;

/// <summary>A member's tier and points. At the highest tier, the next tier is the same one.</summary>
internal sealed record LoyaltyStatus(
    int CurrentTierLevel, string CurrentTierName, string CurrentTierPicture, int NextTierLevel, string NextTierName, int StatusCredits,
    int RedeemPoints, int CurrentTierThreshold, int StatusCreditsToNextTier)
{
    /// <summary>The latest possible date: members never lose their tier, but the game needs a date.</summary>
    public long CurrentTierExpiresAtMillis => DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();
}
