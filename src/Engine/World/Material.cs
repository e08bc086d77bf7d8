namespace Kestrane.Engine;

/// <summary>
/// How a surface looks. Everything that holds the same material changes with it; copy it to change one.
/// The names that <see cref="SetNumber"/> and <see cref="SetColor"/> know stand here; others do nothing.
/// </summary>
public sealed class Material
{
    /// <summary>The colour into which the distance fades. Unless set, that is the camera's background.</summary>
    public const string FOG_COLOR = "_FogColor";

    /// <summary>How much it mirrors the sun, from 0 to 1.</summary>
    public const string SHINE = "_Shine";

    /// <summary>How much it shines by itself, from 0 to 1.</summary>
    public const string GLOW = "_Glow";

    /// <summary>How many stars a sky has, from 0 to 1. The more there are, the fewer clouds.</summary>
    public const string STARS = "_Stars";

    /// <summary>Water where something stands in it, or the sky at the horizon; unless set, that is the camera's background.</summary>
    public const string NEAR_COLOR = "_NearColor";

    private readonly Dictionary<string, float> numbers;
    private readonly Dictionary<string, Color> colors;

    public Material() : this(Surface.Solid, [], []) { }

    private Material(Surface surface, Dictionary<string, float> numbers, Dictionary<string, Color> colors)
    {
        Surface = surface;
        this.numbers = numbers;
        this.colors = colors;
    }

    /// <summary>Multiplied with the colours of the mesh. With less than full alpha, what lies behind shines through.</summary>
    public Color Color { get; set; } = Color.White;
    public Picture? Texture { get; set; }
    public Vector2 TextureOffset { get; set; }

    internal Surface Surface { get; }

    /// <summary>Moving water with light on its ground, and rings around all that stands in it. For a flat, level mesh.</summary>
    public static Material Water() =>
        new(Surface.Water, [], new() { [NEAR_COLOR] = new(52, 214, 206) }) { Color = new(16, 128, 214) };

    /// <summary>A sky with clouds. For a large mesh around everything, see <see cref="Things.Sky"/>.</summary>
    public static Material Sky() =>
        new(Surface.Sky, [], []) { Color = new(46, 155, 230) };

    public void SetNumber(string name, float value) => numbers[name] = value;
    public void SetColor(string name, Color value) => colors[name] = value;

    public Material Copy() => new(Surface, new(numbers), new(colors))
    {
        Color = Color,
        Texture = Texture,
        TextureOffset = TextureOffset,
    };

    internal float GetNumber(string name, float fallback = 0f) => numbers.TryGetValue(name, out float value) ? value : fallback;
    internal Color GetColor(string name, Color fallback) => colors.TryGetValue(name, out Color value) ? value : fallback;
}
