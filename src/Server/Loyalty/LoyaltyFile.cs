namespace Kestrane.Server;

/// <param name="Welcome">The points that new members start with.</param>
/// <param name="Dollar">The points for each dollar that a player pays.</param>
/// <param name="Tiers">The tiers, from the lowest up.</param>
internal sealed record LoyaltyFile(
    LoyaltyFile.Points Welcome, LoyaltyFile.Points Dollar, List<LoyaltyFile.Tier> Tiers, List<LoyaltyFile.Reward> Rewards)
{
    /// <param name="Loyalty">Points that count for the member's tier. They are never spent.</param>
    /// <param name="Redeem">Points that the member can spend on rewards.</param>
    internal sealed record Points(int Loyalty, int Redeem);

    /// <param name="Credits">The loyalty points that the tier needs.</param>
    internal sealed record Tier(string Name, string Picture, int Credits);

    /// <param name="Prize">The id of the catalog item.</param>
    /// <param name="Thanks">The text that tells the player that they have got the reward.</param>
    /// <param name="Sign">A label on the picture.</param>
    internal sealed record Reward(string Id, string Name, string Picture, int Price, string Prize, string Thanks, string? Sign = null);
}
