using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>A large texture full of tiles, laid in rows as even as possible.</summary>
internal sealed class TilePage : IDisposable
{
    private readonly int size;
    private readonly List<Tile> tiles = [];

    /// <summary>The upper edge of what is still free, from left to right.</summary>
    private readonly List<(int X, int Y)> skyline = [];

    public TilePage(GraphicsDevice device, int size)
    {
        this.size = size;
        Texture = new Texture2D(device, size, size, false, SurfaceFormat.Color);
        skyline.Add((0, 0));
    }

    public Texture2D Texture { get; }

    /// <summary>The number of the last frame that drew something from it.</summary>
    public int LastUse { get; set; }

    /// <summary>False if there is no room for it.</summary>
    public bool Add(Tile tile, byte[] pixels, int margin)
    {
        int width = tile.Width + margin * 2, height = tile.Height + margin * 2;
        if (!FindPlace(width, height, out int x, out int y))
            return false;

        Texture.SetData(0, new Xna.Rectangle(x, y, width, height), pixels, 0, width * height * 4);
        tile.Page = this;
        tile.Corner = new Vector2(x + margin, y + margin) / size;
        tile.Extent = new Vector2(tile.Width, tile.Height) / size;
        tiles.Add(tile);
        return true;
    }

    public void Clear()
    {
        foreach (Tile tile in tiles)
            (tile.Page, tile.IsAsked) = (null, false);
        tiles.Clear();
        skyline.Clear();
        skyline.Add((0, 0));
    }

    public void Dispose() => Texture.Dispose();

    /// <summary>As far up as it goes, so that the free room stays in one piece.</summary>
    private bool FindPlace(int width, int height, out int x, out int y)
    {
        (x, y) = (0, int.MaxValue);
        for (int i = 0; i < skyline.Count && skyline[i].X + width <= size; i++)
        {
            int top = 0;
            for (int j = i; j < skyline.Count && skyline[j].X < skyline[i].X + width; j++)
                top = Math.Max(top, skyline[j].Y);
            if (top < y)
                (x, y) = (skyline[i].X, top);
        }

        if (y > size - height)
            return false;

        Cover(x, x + width, y + height);
        return true;
    }

    private void Cover(int left, int right, int bottom)
    {
        int first = skyline.FindIndex(step => step.X >= left);
        int last = skyline.FindLastIndex(step => step.X <= right);
        int heightAfter = skyline[last].Y;
        bool endsAtStep = skyline[last].X == right;
        skyline.RemoveRange(first, last - first + (endsAtStep ? 0 : 1));
        skyline.Insert(first, (left, bottom));
        if (!endsAtStep && right < size)
            skyline.Insert(first + 1, (right, heightAfter));
    }
}
