/*
 * Lays the islands out as one map entry for each level up to the last, repeating them where levels
 * outnumber islands. The entries are built once, so Take must run again after the islands change.
 */
namespace Kestrane.Ombrix;

/// <summary>The entries of the map: an island for each level.</summary>
[Asset("EnvironmentData/MapInfo")]
public sealed class MapInfo : IslandsInfoListHolder<MapItemInfo>
{
    private MapInfo() : base(List(new IslandsInfo()))
    {
    }

    public void Take(IslandsInfo islands) => islandsInfolist = List(islands);

    public string GetIslandName(int level, bool isTheme) =>
        islandsInfolist.First(island => island.Level == level && island.IsTheme == isTheme).Name;

    private static List<MapItemInfo> List(IslandsInfo islands) =>
        [.. Enumerable.Range(1, islands.LastLevel).Select(level => Describe(islands, level))];

    private static MapItemInfo Describe(IslandsInfo islands, int level)
    {
        // With 30 levels and 20 islands, level 25 has no island of its own and gets that of level
        // 25 % 20 = 5, while level 30 finds the locked last entry.
        IslandInfo island = islands.FindByLevel(level) ?? islands.FindByLevel(islands.GetIslandInfoLevel(level))!;
        // The locked entry keeps its own name, because the server's names can run on to its level.
        string name = island.IsLock ? island.Name : islands.GetIslandName(level)!;
        return new MapItemInfo($"island_{level}", name, island.AssetsName, island.IsLock, level, isTheme: false);
    }
}
