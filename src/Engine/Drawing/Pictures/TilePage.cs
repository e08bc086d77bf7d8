using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>A texture for tiles.</summary>
/// <param name="band">A buffer for some rows, through which all pixels are copied.</param>
internal sealed class TilePage(GraphicsDevice device, int width, int height, byte[] band) : IDisposable
{
    private readonly List<Tile> tiles = [];
    private readonly Skyline free = new(width, height);
    private readonly Vector2 size = new(width, height);

    public Texture2D Texture { get; } = new(device, width, height, false, SurfaceFormat.Color);

    /// <summary>When something was last drawn from this page, see <see cref="GameHost.TimeInSight"/>.</summary>
    public double LastUse { get; set; }

    /// <summary>The page takes no more tiles. Those still in use are drawn from here until they have moved to another page.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>Each picture on the page was seen in another size later, such as one that grows when it appears.</summary>
    public bool IsOutgrown
    {
        get
        {
            foreach (Tile tile in tiles)
                if (!IsOutgrownBy(tile.Sizes, tile.LastUse))
                    return false;

            return true;
        }
    }

    /// <summary>False if the page has no room for the tile.</summary>
    /// <param name="pixels">The tile's pixels, including the margin.</param>
    public bool Add(Tile tile, SKBitmap pixels, int margin)
    {
        if (IsLeft || !free.Place(pixels.Width, pixels.Height, out int x, out int y))
            return false;

        Write(pixels, x, y);
        tile.Page = this;
        tile.Corner = new Vector2(x + margin, y + margin) / size;
        tile.Extent = new Vector2(tile.Width, tile.Height) / size;
        tiles.Add(tile);
        return true;
    }

    /// <summary>Overwrites the pixels of a tile that is on this page.</summary>
    public void Replace(Tile tile, SKBitmap pixels, int margin)
    {
        Vector2 corner = tile.Corner * size;
        Write(pixels, (int)MathF.Round(corner.X) - margin, (int)MathF.Round(corner.Y) - margin);
    }

    /// <summary>The part of the page, from 0 to 1, that was drawn since then.</summary>
    public float MeasureUse(double since)
    {
        float used = 0f;
        foreach (Tile tile in tiles)
            if (tile.Page == this && tile.LastUse >= since)
                used += tile.Extent.X * tile.Extent.Y;
        return used;
    }

    public void Leave()
    {
        IsLeft = true;
        foreach (Tile tile in tiles)
            tile.IsAsked = tile.IsUnderway;
    }

    public void Clear()
    {
        foreach (Tile tile in tiles.Where(tile => tile.Page == this))
            (tile.Page, tile.IsAsked) = (null, tile.IsUnderway);
        tiles.Clear();
        free.Clear();
        IsLeft = false;
    }

    private static bool IsOutgrownBy(IReadOnlyList<Tile> sizes, double lastUse)
    {
        for (int i = 0; i < sizes.Count; i++)
            if (sizes[i].Page is not null && sizes[i].LastUse > lastUse)
                return true;

        return false;
    }

    private void Write(SKBitmap pixels, int x, int y) => Write(pixels, Texture, level: 0, x, y, band);

    /// <summary>Copies a few rows at a time: a buffer for a whole large picture would take too much memory.</summary>
    public static void Write(SKBitmap pixels, Texture2D texture, int level, int x, int y, byte[] band)
    {
        int rows = Math.Max(1, band.Length / pixels.RowBytes);
        for (int first = 0; first < pixels.Height; first += rows)
        {
            int count = Math.Min(rows, pixels.Height - first), length = count * pixels.RowBytes;
            pixels.GetPixelSpan().Slice(first * pixels.RowBytes, length).CopyTo(band);
            texture.SetData(level, new Xna.Rectangle(x, y + first, pixels.Width, count), band, 0, length);
        }
    }

    public void Dispose()
    {
        Clear();
        Texture.Dispose();
    }
}
