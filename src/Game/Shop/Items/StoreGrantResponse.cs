namespace Kestrane.Tolvik;

/// <summary>The server's answer to a purchase with real money.</summary>
public sealed class StoreGrantResponse
{
    public LoyaltyReward? loyalty_reward { get; set; }
}
