namespace Kestrane.Tolvik;

/// <summary>Points of the loyalty program that come with a purchase.</summary>
public sealed class LoyaltyReward
{
    public long loyalty_points { get; set; }
    public long redeem_points { get; set; }

    public bool IsEmpty() => loyalty_points == 0 && redeem_points == 0;
}
