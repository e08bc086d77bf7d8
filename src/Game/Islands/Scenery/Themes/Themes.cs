namespace Kestrane.Ombrix;

/// <summary>The looks of the board, one for each island and called like it. Made when they are first seen.</summary>
internal static class Themes
{
    private static readonly Dictionary<string, Lazy<Theme>> all = new()
    {
        ["Meadow"] = new(GreenThemes.Meadow),
        ["Beach"] = new(SandThemes.Beach),
        ["Forest"] = new(GreenThemes.Forest),
        ["Harbour"] = new(TownThemes.Harbour),
        ["Desert"] = new(SandThemes.Desert),
        ["Winter"] = new(ColdThemes.Winter),
        ["Fairground"] = new(PlayThemes.Fairground),
        ["Volcano"] = new(PlayThemes.Volcano),
        ["OldTown"] = new(TownThemes.OldTown),
        ["Castle"] = new(TownThemes.Castle),
        ["Orchard"] = new(GreenThemes.Orchard),
        ["Bamboo"] = new(GreenThemes.Bamboo),
        ["Pirates"] = new(SandThemes.Pirates),
        ["Candy"] = new(PlayThemes.Candy),
        ["Savanna"] = new(SandThemes.Savanna),
        ["Reef"] = new(SandThemes.Reef),
        ["Railway"] = new(TownThemes.Railway),
        ["Harvest"] = new(GreenThemes.Harvest),
        ["Clouds"] = new(ColdThemes.Clouds),
        ["Stars"] = new(ColdThemes.Stars),
    };

    public static IEnumerable<string> Names => all.Keys;

    public static Theme Find(string name) => all[name].Value;
}
