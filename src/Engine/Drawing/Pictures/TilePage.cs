using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>A texture for tiles.</summary>
internal sealed class TilePage(GraphicsDevice device, int width, int height) : IDisposable
{
    private readonly List<Tile> tiles = [];
    private readonly Skyline free = new(width, height);
    private readonly Vector2 size = new(width, height);

    public Texture2D Texture { get; } = new(device, width, height, false, SurfaceFormat.Color);

    /// <summary>The number of the last frame that drew something from it.</summary>
    public int LastUse { get; set; }

    /// <summary>Takes no more tiles. Those that are still seen move to other pages, and until then they are seen here.</summary>
    public bool IsLeft { get; private set; }

    /// <summary>False if there is no room for it.</summary>
    public bool Add(Tile tile, byte[] pixels, int margin)
    {
        int width = tile.Width + margin * 2, height = tile.Height + margin * 2;
        if (IsLeft || !free.Place(width, height, out int x, out int y))
            return false;

        Texture.SetData(0, new Xna.Rectangle(x, y, width, height), pixels, 0, width * height * 4);
        tile.Page = this;
        tile.Corner = new Vector2(x + margin, y + margin) / size;
        tile.Extent = new Vector2(tile.Width, tile.Height) / size;
        tiles.Add(tile);
        return true;
    }

    /// <summary>One that is there already has got other colours.</summary>
    public void Replace(Tile tile, byte[] pixels, int margin)
    {
        Vector2 corner = tile.Corner * size;
        int width = tile.Width + margin * 2, height = tile.Height + margin * 2;
        Xna.Rectangle place = new((int)MathF.Round(corner.X) - margin, (int)MathF.Round(corner.Y) - margin, width, height);
        Texture.SetData(0, place, pixels, 0, width * height * 4);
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

    public void Dispose()
    {
        Clear();
        Texture.Dispose();
    }
}
