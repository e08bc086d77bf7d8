namespace Kestrane.Ombrix;

/// <summary>The islands that can be built. The last one only says that more are on their way.</summary>
[Asset("EnvironmentData/IslandsInfo")]
public sealed class IslandsInfo : IslandsInfoListHolder<IslandInfo>
{
    private const int LAST_LEVEL = 30;

    /// <summary>
    /// Each asset is the name of an <see cref="IslandLayout"/>, of a look of the board in <see cref="Themes"/>, and of a picture among
    /// "MenuIslands". What can be built there stands in the server's islands.json, in the same order.
    /// </summary>
    private static readonly (string Name, string Asset)[] ISLANDS =
    [
        ("Meadow", "Meadow"), ("Beach", "Beach"), ("Forest", "Forest"), ("Harbour", "Harbour"), ("Desert", "Desert"),
        ("Winter", "Winter"), ("Fairground", "Fairground"), ("Volcano", "Volcano"), ("Old Town", "OldTown"),
        ("Castle", "Castle"), ("Orchard", "Orchard"), ("Bamboo Garden", "Bamboo"), ("Pirate Cove", "Pirates"),
        ("Candy Hills", "Candy"), ("Savanna", "Savanna"), ("Coral Reef", "Reef"), ("Railway", "Railway"),
        ("Harvest", "Harvest"), ("Cloud Harbour", "Clouds"), ("Star Base", "Stars")
    ];

    internal IslandsInfo() : base(
    [
        .. ISLANDS.Select((island, i) => new IslandInfo($"island_{i + 1}", island.Name, island.Asset, false, i + 1)),
        new IslandInfo($"island_{LAST_LEVEL}", "Coming soon", "IslandLast", true, LAST_LEVEL)
    ])
    {
    }

    /// <summary>In the order of the levels.</summary>
    public static IEnumerable<string> AssetNames => ISLANDS.Select(island => island.Asset);

    /// <summary>The first of that very level, if there is one.</summary>
    public IslandInfo? FindByLevel(int level) => islandsInfolist.FirstOrDefault(island => island.Level == level);

    /// <summary>The level whose island is built at that level: past the end the islands begin again.</summary>
    public int GetIslandInfoLevel(int level)
    {
        int islands = Count - 1;
        if (level <= islands)
            return level;

        return level % islands == 0 ? islands : level % islands;
    }

    public string GetIslandNameWithNumber(int level) => $"{level}. {FindByLevel(GetIslandInfoLevel(level))?.Name}";
}
