namespace Kestrane.Server;

/// <param name="Welcome">The points that new members start with.</param>
/// <param name="Dollar">The points for each dollar that a player pays.</param>
/// <param name="Tiers">The tiers, from the lowest up.</param>
internal sealed record LoyaltyFile(LoyaltyFile.Points Welcome, LoyaltyFile.Points Dollar, List<LoyaltyFile.Tier> Tiers, List<LoyaltyFile.Reward> Rewards)
{
    /// <param name="Loyalty">Lift the member through the tiers, and are never spent.</param>
    /// <param name="Redeem">Buy rewards.</param>
    internal sealed record Points(int Loyalty, int Redeem);

    /// <param name="Credits">The loyalty points that the tier needs.</param>
    internal sealed record Tier(string Name, string Picture, int Credits);

    /// <param name="Prize">The catalog's item.</param>
    /// <param name="Thanks">Tells the player that it is theirs.</param>
    /// <param name="Sign">A label on the picture.</param>
    internal sealed record Reward(string Id, string Name, string Picture, int Price, string Prize, string Thanks, string? Sign = null);
}
