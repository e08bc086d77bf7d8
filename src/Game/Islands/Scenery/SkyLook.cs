namespace Kestrane.Ombrix;

/// <summary>The light of a place, and the colours that it gives to sky and sea.</summary>
internal record SkyLook
{
    public Color Sea { get; init; } = new(16, 128, 214);
    public Color Shallows { get; init; } = new(52, 214, 206);
    public Color Sky { get; init; } = new(46, 155, 230);
    public Color Haze { get; init; } = new(168, 222, 255);
    public Color Sun { get; init; } = new(255, 236, 200);
    public Color Shade { get; init; } = new(150, 178, 222);

    /// <summary>The visibility of the stars, from 0 to 1.</summary>
    public float Stars { get; init; }

    public static SkyLook Mix(SkyLook one, SkyLook other, float share) => new()
    {
        Sea = Forms.Mix(one.Sea, other.Sea, share),
        Shallows = Forms.Mix(one.Shallows, other.Shallows, share),
        Sky = Forms.Mix(one.Sky, other.Sky, share),
        Haze = Forms.Mix(one.Haze, other.Haze, share),
        Sun = Forms.Mix(one.Sun, other.Sun, share),
        Shade = Forms.Mix(one.Shade, other.Shade, share),
        Stars = float.Lerp(one.Stars, other.Stars, share)
    };

    /// <param name="view">The camera. Distant objects fade into its background colour.</param>
    public void Paint(Camera view, Light sun, MeshView sea, MeshView? sky = null)
    {
        view.Background = Haze;
        (sun.Color, sun.Fill) = (Sun, Shade);
        sea.Material.Color = Sea;
        sea.Material.SetColor(Material.NEAR_COLOR, Shallows);
        sky?.Material.Color = Sky;
        sky?.Material.SetColor(Material.NEAR_COLOR, Forms.Mix(Haze, Color.White, 0.12f * (1f - Stars)));
        sky?.Material.SetNumber(Material.STARS, Stars);
    }
}
