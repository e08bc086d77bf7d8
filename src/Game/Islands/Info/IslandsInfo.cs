namespace Kestrane.Ombrix;

/// <summary>The islands that can be built. The last one only announces that more will come.</summary>
[Asset("EnvironmentData/IslandsInfo")]
public sealed class IslandsInfo : IslandsInfoListHolder<IslandInfo>
{
    public const string SETTING = "islands_info";
    private const int LAST_LEVEL = 30;

    /// <summary>
    /// Each asset is the name of an <see cref="IslandLayout"/> and of a picture among "MenuIslands"; the theme is the look of the board.
    /// What can be built there stands in the server's islands.json, in the same order.
    /// </summary>
    private static readonly (string Name, string Asset, Func<Theme> MakeTheme)[] buildable =
    [
        ("Meadow", "Meadow", GreenThemes.Meadow),
        ("Beach", "Beach", SandThemes.Beach),
        ("Forest", "Forest", GreenThemes.Forest),
        ("Harbour", "Harbour", TownThemes.Harbour),
        ("Desert", "Desert", SandThemes.Desert),
        ("Winter", "Winter", ColdThemes.Winter),
        ("Fairground", "Fairground", PlayThemes.Fairground),
        ("Volcano", "Volcano", PlayThemes.Volcano),
        ("Old Town", "OldTown", TownThemes.OldTown),
        ("Castle", "Castle", TownThemes.Castle),
        ("Orchard", "Orchard", GreenThemes.Orchard),
        ("Bamboo Garden", "Bamboo", GreenThemes.Bamboo),
        ("Pirate Cove", "Pirates", SandThemes.Pirates),
        ("Candy Hills", "Candy", PlayThemes.Candy),
        ("Savanna", "Savanna", SandThemes.Savanna),
        ("Coral Reef", "Reef", SandThemes.Reef),
        ("Railway", "Railway", TownThemes.Railway),
        ("Harvest", "Harvest", GreenThemes.Harvest),
        ("Cloud Harbour", "Clouds", ColdThemes.Clouds),
        ("Star Base", "Stars", ColdThemes.Stars),
    ];

    private Served served = new(LAST_LEVEL, []);

    internal IslandsInfo() : base(List(new Served(LAST_LEVEL, [])))
    {
    }

    /// <summary>The assets in the order of the levels.</summary>
    public static IEnumerable<string> AssetNames => buildable.Select(island => island.Asset);

    /// <summary>The themes of the board by the names of their islands. Each is created when it is first used.</summary>
    internal static Dictionary<string, Lazy<Theme>> MakeThemes() =>
        buildable.ToDictionary(island => island.Asset, island => new Lazy<Theme>(island.MakeTheme));

    /// <summary>Takes over the number of levels and the islands' names from the server's content.</summary>
    internal void Take(Served served) => (this.served, islandsInfolist) = (served, List(served));

    /// <summary>Returns the first island of exactly this level, if there is one.</summary>
    public IslandInfo? FindByLevel(int level) => islandsInfolist.FirstOrDefault(island => island.Level == level);

    /// <summary>Returns the level whose island is built at this level. After the last island, they start again.</summary>
    public int GetIslandInfoLevel(int level)
    {
        int islands = Count - 1;
        if (level <= islands || islands == 0)
            return level;

        return level % islands == 0 ? islands : level % islands;
    }

    public string GetIslandNameWithNumber(int level) => $"{level}. {GetIslandName(level)}";

    /// <summary>The server's content may have more names than there are islands to build.</summary>
    internal string? GetIslandName(int level) => served.FindName(level) ?? FindByLevel(GetIslandInfoLevel(level))?.Name;

    private static List<IslandInfo> List(Served served) =>
    [
        .. buildable.Take(served.last_level - 1).Select((island, i) =>
            new IslandInfo(
                $"island_{i + 1}", served.FindName(i + 1) ?? island.Name, island.Asset, false, i + 1)),
        new IslandInfo($"island_{served.last_level}", "Coming soon", "IslandLast", true, served.last_level)
    ];

    /// <summary>What the server's content says of the islands. The names begin anew after the last one.</summary>
    internal sealed record Served(int last_level, IReadOnlyList<string> names)
    {
        public string? FindName(int level) => names.Count > 0 && names[(level - 1) % names.Count] is { Length: > 0 } name ? name : null;
    }
}
