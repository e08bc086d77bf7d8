namespace Kestrane.Ombrix;

/// <summary>The entries of the map: an island for each level.</summary>
[Asset("EnvironmentData/MapInfo")]
public sealed class MapInfo : IslandsInfoListHolder<MapItemInfo>
{
    private MapInfo() : this(new IslandsInfo())
    {
    }

    private MapInfo(IslandsInfo islands) : base([
        .. Enumerable.Range(1, islands.LastLevel).Select(level => Describe(islands, level))])
    {
    }

    public string GetIslandName(int level, bool isTheme) =>
        islandsInfolist.First(island => island.Level == level && island.IsTheme == isTheme).Name;

    private static MapItemInfo Describe(IslandsInfo islands, int level)
    {
        IslandInfo island = islands.FindByLevel(level) ?? islands.FindByLevel(islands.GetIslandInfoLevel(level))!;
        return new MapItemInfo($"island_{level}", island.Name, island.AssetsName, island.IsLock, level, isTheme: false);
    }
}
