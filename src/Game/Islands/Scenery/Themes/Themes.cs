namespace Kestrane.Ombrix;

/// <summary>The themes of the board. Each has the name of its island.</summary>
internal static class Themes
{
    private static readonly Dictionary<string, Lazy<Theme>> all = IslandsInfo.MakeThemes();

    public static IEnumerable<string> Names => all.Keys;

    public static Theme Find(string name) => all[name].Value;
}
