namespace Kestrane.Ombrix;

/// <summary>The looks of the board, one for each island and called like it.</summary>
internal static class Themes
{
    private static readonly Dictionary<string, Lazy<Theme>> all = IslandsInfo.MakeThemes();

    public static IEnumerable<string> Names => all.Keys;

    public static Theme Find(string name) => all[name].Value;
}
