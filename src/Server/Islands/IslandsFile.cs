namespace Kestrane.Server;

/// <summary>The themes of the islands, and the formula behind their prices.</summary>
/// <param name="FirstPrice">Price of the first island, in coin values of its level.</param>
/// <param name="Growth">How much dearer each next island is, up to the level LateFrom; then LateGrowth counts.</param>
/// <param name="Eased">By level: the part of that price which an island really costs.</param>
/// <param name="BuildingGrowth">How much dearer each next building of an island is.</param>
/// <param name="IslandCoins">Part of its price that a finished island gives back.</param>
/// <param name="BuildSeconds">By the level from which they count: how long each building takes, the last for all that follow.</param>
internal sealed record IslandsFile(
    int MaxLevel, double FirstPrice, double Growth, int LateFrom, double LateGrowth, Dictionary<int, double> Eased,
    double BuildingGrowth, Dictionary<string, long> Rewards, Dictionary<string, long> RepairRewards, long IslandSteps, double IslandCoins,
    List<IslandsFile.Theme> Themes, Dictionary<int, List<int>>? BuildSeconds = null)
{
    internal sealed record Theme(string Name, List<string> Buildings);
}
