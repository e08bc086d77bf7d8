namespace Kestrane.Server;

/// <summary>The themes of the islands, and the formula behind their prices.</summary>
/// <param name="Prices">Prices on the first islands, in coin values of their levels.</param>
/// <param name="Growth">How much dearer each next island is, up to the level LateFrom; then LateGrowth counts.</param>
/// <param name="BuildingGrowth">How much dearer each next building of an island is.</param>
/// <param name="IslandCoins">Part of its price that a finished island gives back.</param>
/// <param name="BuildSeconds">How long each building takes, by the first level for which that holds. The last one holds for all further
/// levels.</param>
/// <param name="BuildingRewards">What each building gives in place of Rewards, by levels in the same way.</param>
/// <param name="IslandRewards">What the finished island of a level gives besides steps and coins.</param>
internal sealed record IslandsFile(
    int MaxLevel, List<double> Prices, double Growth, int LateFrom, double LateGrowth,
    double BuildingGrowth, Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards, long IslandSteps, double IslandCoins,
    List<IslandsFile.Theme> Themes, Dictionary<int, List<int>>? BuildSeconds = null,
    Dictionary<int, List<Dictionary<string, long>>>? BuildingRewards = null, Dictionary<int, Dictionary<string, long>>? IslandRewards = null)
{
    internal sealed record Theme(string Name, List<string> Buildings);
}
