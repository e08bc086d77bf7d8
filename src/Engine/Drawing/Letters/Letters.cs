using System.Text;

namespace Kestrane.Engine;

/// <summary>The letters of one font in one size. Each is painted when it is first needed, and the common ones with the first.</summary>
internal sealed class Letters
{
    /// <summary>The width of the blurred edge on a tile, as a part of the text's size. Three quarters of it lie outside of the letter.</summary>
    public const float SPREAD = 0.24f;

    /// <summary>The value on a tile, between 0 and 1, at which the letter's edge lies.</summary>
    public const float EDGE = 0.75f;

    /// <summary>How far the outline is drawn out downwards, as if the letters were thick.</summary>
    private const float DROP = 0.045f;
    private const int DROP_STEPS = 3;
    private const int FINENESS = 2;
    private const string COMMON = "0123456789+-,.:%!?' abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

    private readonly FontFace font;
    private readonly TileAtlas atlas;
    private readonly int size;
    private readonly Dictionary<int, Letter?> letters = [];
    private bool isReady;
    private int frameOfCheck;

    public Letters(FontFace font, TileAtlas atlas, int size)
    {
        this.font = font;
        this.atlas = atlas;
        this.size = size;
        foreach (char letter in COMMON)
            Find(new Rune(letter));
    }

    /// <summary>The size in which the letters are painted, in pixels.</summary>
    public int Size => size;

    /// <summary>All letters that were ever needed are painted. Letters that had to make room for others are requested again.</summary>
    public bool IsReady
    {
        get
        {
            if (frameOfCheck == atlas.FrameNumber)
                return isReady;

            (frameOfCheck, isReady) = (atlas.FrameNumber, true);
            foreach ((int code, Letter? letter) in letters)
                isReady &= letter is null || Find(new Rune(code)) is not null;
            return isReady;
        }
    }

    /// <summary>Like <see cref="IsReady"/>, but requests nothing, because this size may not be needed again.</summary>
    public bool IsPainted
    {
        get
        {
            foreach (Letter? letter in letters.Values)
                if (letter is { Tile.Page: null })
                    return false;
            return true;
        }
    }

    /// <summary>Null if the letter is invisible, or not painted yet.</summary>
    public Letter? Find(Rune rune)
    {
        if (!letters.TryGetValue(rune.Value, out Letter? letter))
            letters.Add(rune.Value, letter = Create(rune));
        if (letter is null)
            return null;

        if (!letter.Tile.IsAsked)
            Ask(rune, letter);
        return atlas.Use(letter.Tile) ? letter : null;
    }

    private Letter? Create(Rune rune)
    {
        if (font.Measure(rune, size) is not { } box)
            return null;

        int margin = (int)MathF.Ceiling(SPREAD * EDGE * size) + 1;
        int width = box.Width + margin * 2, height = box.Height + margin * 2 + (int)MathF.Ceiling(DROP * size);
        Vector2 corner = new(box.Left - margin, -(box.Top - margin + height));
        return new Letter(new Tile(width, height), corner / size, new Vector2(width, height) / size);
    }

    private void Ask(Rune rune, Letter letter) => atlas.Ask(letter.Tile, tile =>
    {
        LetterShape shape = font.Paint(rune, size * FINENESS);
        int margin = (int)MathF.Ceiling((SPREAD + DROP) * size) * FINENESS;
        DistanceField field = new(shape, margin);

        // Pixels of the tile, counted from its corner, lie at these places of the finer picture.
        Vector2 origin = new Vector2(letter.Corner.X, -letter.Corner.Y - letter.Size.Y) * size * FINENESS
            - new Vector2(shape.Left - margin, shape.Top - margin);
        return TileAtlas.Frame(tile, Write(field, origin, tile));
    });

    private byte[] Write(DistanceField field, Vector2 origin, Tile tile)
    {
        byte[] colors = new byte[tile.Width * tile.Height * 4];
        float scale = 1f / (SPREAD * size * FINENESS);
        for (int y = 0; y < tile.Height; y++)
            for (int x = 0; x < tile.Width; x++)
            {
                Vector2 place = origin + new Vector2(x + 0.5f, y + 0.5f) * FINENESS;
                float distance = field.At(place.X, place.Y), drawnOut = distance;
                for (int step = 1; step <= DROP_STEPS; step++)
                    drawnOut = MathF.Min(drawnOut, field.At(place.X, place.Y - DROP * size * FINENESS * step / DROP_STEPS));

                int at = (y * tile.Width + x) * 4;
                colors[at] = ToByte(distance * scale);
                colors[at + 1] = ToByte(drawnOut * scale);
                colors[at + 3] = byte.MaxValue;
            }

        return colors;
    }

    private static byte ToByte(float distance) => (byte)(Math.Clamp(EDGE - distance, 0f, 1f) * 255f + 0.5f);
}
