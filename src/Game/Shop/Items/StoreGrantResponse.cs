namespace Kestrane.Tolvik;

/// <summary>The server's answer to a purchase with real money.</summary>
public sealed class StoreGrantResponse
{
    public LoyaltyReward? loyalty_reward { get; set; }

    /// <summary>The player couldn't use the item any more, and has got its backup bundle.</summary>
    public bool is_backup { get; set; }
}
