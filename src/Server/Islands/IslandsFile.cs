namespace Kestrane.Server;

/// <summary>The themes of the islands, and the formula behind their prices.</summary>
/// <param name="Prices">Prices on the first islands, in coin values of their levels.</param>
/// <param name="Growth">The factor by which each island costs more than the last, up to the level <c>LateFrom</c>. From there on,
/// <c>LateGrowth</c> applies.</param>
/// <param name="BuildingGrowth">The factor by which each building of an island costs more than the last.</param>
/// <param name="IslandCoins">The share of the island's price that the player gets back for finishing it.</param>
/// <param name="PrizeParts">The part of an island's price from which free coins are counted, by the first level for which it applies; the
/// whole price for levels before.</param>
/// <param name="BuildSeconds">The seconds that each building takes, by the first level for which they apply. The last entry applies to all
/// further levels.</param>
/// <param name="BuildingRewards">The rewards of each building that replace <c>Rewards</c>, by levels in the same way.</param>
/// <param name="IslandRewards">The rewards for finishing the island of a level, besides energy and coins.</param>
internal sealed record IslandsFile(
    int MaxLevel, List<double> Prices, double Growth, int LateFrom, double LateGrowth,
    double BuildingGrowth, Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards, long IslandSteps, double IslandCoins,
    List<IslandsFile.Theme> Themes, Dictionary<int, List<int>>? BuildSeconds = null,
    Dictionary<int, List<Dictionary<string, long>>>? BuildingRewards = null, Dictionary<int, Dictionary<string, long>>? IslandRewards = null,
    Dictionary<int, double>? PrizeParts = null)
{
    internal sealed record Theme(string Name, List<string> Buildings);
}
