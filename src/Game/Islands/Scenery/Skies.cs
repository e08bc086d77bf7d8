namespace Kestrane.Ombrix;

/// <summary>The light of each theme, and of special events.</summary>
[Asset("Skies/")]
internal sealed class Skies : IAssetSet<SkyLook>
{
    public static readonly SkyLook Day = new();

    public static readonly SkyLook Dusk = new()
    {
        Sea = new Color(28, 92, 176),
        Shallows = new Color(92, 172, 206),
        Sky = new Color(112, 92, 190),
        Haze = new Color(255, 172, 130),
        Sun = new Color(255, 186, 122),
        Shade = new Color(176, 138, 190),
        Stars = 0.12f
    };

    /// <summary>The light of the late afternoon: warmer than at noon, and as bright.</summary>
    public static readonly SkyLook Golden = new()
    {
        Sea = new Color(132, 92, 190),
        Shallows = new Color(255, 164, 128),
        Sky = new Color(255, 150, 96),
        Haze = new Color(255, 214, 150),
        Sun = new Color(255, 218, 166),
        Shade = new Color(255, 188, 168)
    };

    public static readonly SkyLook Night = new()
    {
        Sea = new Color(22, 34, 98),
        Shallows = new Color(44, 110, 176),
        Sky = new Color(14, 20, 66),
        Haze = new Color(58, 78, 158),
        Sun = new Color(188, 198, 255),
        Shade = new Color(92, 106, 190),
        Stars = 0.6f
    };

    public static readonly SkyLook Space = new()
    {
        Sea = new Color(16, 14, 60),
        Shallows = new Color(70, 64, 170),
        Sky = new Color(10, 8, 38),
        Haze = new Color(52, 34, 112),
        Sun = new Color(226, 226, 255),
        Shade = new Color(112, 96, 188),
        Stars = 1f
    };

    private static readonly SkyLook snowy = new()
    {
        Sea = new Color(52, 122, 190),
        Shallows = new Color(150, 214, 236),
        Sky = new Color(126, 168, 216),
        Haze = new Color(232, 240, 252),
        Sun = new Color(248, 236, 226),
        Shade = new Color(158, 176, 222)
    };

    private static readonly Dictionary<string, SkyLook> feasts = new()
    {
        ["Snowy"] = snowy,
        [nameof(Day)] = Day,
        [nameof(Dusk)] = Dusk,
        [nameof(Golden)] = Golden,
        [nameof(Night)] = Night,
        [nameof(Space)] = Space
    };

    public SkyLook? Make(string name) => feasts.GetValueOrDefault(name) ?? (Themes.Names.Contains(name) ? Themes.Find(name) : null);
}
