namespace Kestrane.Engine;

/// <summary>A copy of a picture or letter in one size, on one of the textures that are shared by many.</summary>
internal sealed class Tile(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>The copies of the same picture in all sizes, this one included. Empty where there is only one.</summary>
    public IReadOnlyList<Tile> Sizes { get; init; } = [];

    /// <summary>The page on which the tile lies. Null until it has been painted, and again when its place was needed for another tile.</summary>
    public TilePage? Page { get; set; }

    /// <summary>Upper left corner and size on the page, in fractions of it.</summary>
    public Vector2 Corner { get; set; }
    public Vector2 Extent { get; set; }

    /// <summary>When it was last drawn, see <see cref="GameHost.TimeInSight"/>.</summary>
    public double LastUse { get; set; }

    /// <summary>The tile was requested, or can't be painted at all.</summary>
    public bool IsAsked { get; set; }
    public bool IsUnderway { get; set; }

    /// <summary>The <see cref="Picture.Number"/> of the picture from which the tile was last painted.</summary>
    public int Number { get; set; }
}
