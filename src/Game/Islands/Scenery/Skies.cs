namespace Kestrane.Ombrix;

/// <summary>A light for each theme, and those for feasts.</summary>
[Asset("Skies/")]
internal sealed class Skies : IAssetSet<SkyLook>
{
    private static readonly SkyLook snowy = new()
    {
        Sea = new Color(52, 122, 190),
        Shallows = new Color(150, 214, 236),
        Sky = new Color(126, 168, 216),
        Haze = new Color(232, 240, 252),
        Sun = new Color(248, 236, 226),
        Shade = new Color(158, 176, 222)
    };

    public SkyLook? Make(string name) => name == "Snowy" ? snowy : Themes.Names.Contains(name) ? Themes.Find(name) : null;
}
