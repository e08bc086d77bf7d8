namespace Kestrane.Server;

/// <summary>A member's standing. At the highest tier the next one is the same.</summary>
internal sealed record LoyaltyStatus(
    int CurrentTierLevel, string CurrentTierName, string CurrentTierPicture, int NextTierLevel, string NextTierName, int StatusCredits,
    int RedeemPoints, int CurrentTierThreshold, int StatusCreditsToNextTier)
{
    /// <summary>Tiers aren't lost, and the date has to be one.</summary>
    public long CurrentTierExpiresAtMillis => DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();
}
