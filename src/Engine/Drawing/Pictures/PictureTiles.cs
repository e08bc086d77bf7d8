using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>Has pictures painted in the sizes in which they are seen.</summary>
internal sealed class PictureTiles(TileAtlas atlas)
{
    /// <summary>Sizes grow by a fifth, so that something that grows slowly isn't painted in every frame.</summary>
    private const float STEPS_PER_OCTAVE = 4f;
    private const int MAX_SIDE = 2000;

    /// <summary>
    /// The largest size in which a picture is painted, in its shorter direction; in the longer one it is twice as much. Larger pictures,
    /// such as rays and skies, are stretched.
    /// </summary>
    public float LongestSide { get; set; } = MAX_SIDE;

    /// <summary>Set while the window is being resized: existing copies are stretched, and no new ones are painted.</summary>
    public bool IsHolding { get; set; }

    /// <summary>The best copy there is for a picture that is seen so many pixels wide, or null if none is ready.</summary>
    public Tile? Find(Picture picture, float width)
    {
        int wanted = ChooseWidth(picture, width);
        Tile? best = null;
        bool isKnown = false;
        foreach (Tile tile in picture.Tiles)
        {
            if (tile.Width == wanted)
            {
                Ask(picture, tile);
                if (atlas.Use(tile))
                    return tile;

                isKnown = true;
            }
            else if (tile.Page is not null && (best is null || Math.Abs(tile.Width - wanted) < Math.Abs(best.Width - wanted)))
                best = tile;
        }

        if (best is not null)
            atlas.Use(best);
        if (!isKnown && (best is null || !IsHolding))
        {
            int height = Math.Clamp((int)MathF.Round((float)wanted * picture.Height / picture.Width), 1, MAX_SIDE);
            Tile tile = new(wanted, height) { Number = picture.Number, Sizes = picture.Tiles };
            picture.Tiles.Add(tile);
            Ask(picture, tile);
        }

        return best;
    }

    private int ChooseWidth(Picture picture, float width)
    {
        float shape = (float)picture.Width / picture.Height;
        width = MathF.Min(width, LongestSide * MathF.Min(MathF.Max(1f, shape), 2f * MathF.Min(1f, shape)));

        // Pictures with a border are always painted in the same scale, so that their corners are sharp.
        if (picture.Border == default)
            width = MathF.Pow(2f, MathF.Ceiling(MathF.Log2(MathF.Max(width, 4f)) * STEPS_PER_OCTAVE - 0.01f) / STEPS_PER_OCTAVE);
        if (!picture.IsDrawing)
            width = MathF.Min(width, picture.Width);
        return Math.Clamp((int)MathF.Round(width), 1, MAX_SIDE);
    }

    private void Ask(Picture picture, Tile tile)
    {
        // Until this frame of a film is painted, the one before it is seen.
        if (tile.Number != picture.Number && !tile.IsUnderway)
            (tile.Number, tile.IsAsked) = (picture.Number, false);

        // This runs in every frame until the copy is painted, so the closure is only created for the request.
        if (!tile.IsAsked)
            AskNow(picture, tile);
    }

    private void AskNow(Picture picture, Tile tile) => atlas.Ask(tile, wanted =>
    {
        using SKBitmap? bitmap = picture.Paint(wanted.Width, wanted.Height);
        return bitmap is null ? null : TileAtlas.Frame(wanted, bitmap.GetPixelSpan());
    });
}
