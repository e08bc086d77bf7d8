using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>
/// Everything flat that is drawn, in few textures. Workers paint the tiles; the game's thread only carries them over, some in
/// each frame.
/// </summary>
internal sealed class TileAtlas(GameHost host, GraphicsDevice device) : IDisposable
{
    /// <summary>Around each tile its outermost points are repeated, or its neighbours would shine in when it is stretched.</summary>
    private const int MARGIN = 1;
    private const int PAGE_SIZE = 2048;
    private const int PIXELS_PER_FRAME = 400_000;

    /// <summary>A page that wasn't seen for so many frames is used again when another one would be needed.</summary>
    private const int FRAMES_UNTIL_FREE = 120;

    private readonly List<TilePage> pages = [];
    private readonly ConcurrentQueue<(Tile Tile, byte[]? Pixels)> painted = new();
    private int underway;

    public int FrameNumber { get; private set; }

    /// <summary>Something that is to be seen hasn't been painted yet.</summary>
    public bool IsBusy => underway > 0;

    /// <summary>The next <see cref="Update"/> has something to carry over.</summary>
    public bool HasNews => !painted.IsEmpty;

    /// <summary>A tile that is white all over.</summary>
    public Tile White { get; } = new(2, 2);

    /// <summary>Has a tile painted, unless that is being done already.</summary>
    /// <param name="paint">Called on any thread; returns the colours row by row with the margin around them, see <see cref="Frame"/>.</param>
    public void Ask(Tile tile, Func<Tile, byte[]?> paint)
    {
        if (tile.IsAsked)
            return;

        tile.IsAsked = tile.IsUnderway = true;
        underway++;
        ThreadPool.UnsafeQueueUserWorkItem(_ => painted.Enqueue((tile, Paint(tile, paint))), null);
    }

    /// <summary>True if it can be drawn now.</summary>
    public bool Use(Tile tile)
    {
        if (tile.Page is not { } page)
            return false;

        page.LastUse = FrameNumber;
        return true;
    }

    /// <summary>Once a frame, before anything is drawn.</summary>
    public void Update()
    {
        FrameNumber++;
        if (White.Page is null)
            Ask(White, static tile => Frame(tile, static (_, colors) => colors.Fill(byte.MaxValue)));

        for (int pixels = 0; pixels < PIXELS_PER_FRAME && painted.TryDequeue(out (Tile Tile, byte[]? Pixels) next);)
        {
            underway--;
            next.Tile.IsUnderway = false;
            if (next.Pixels is null)
                continue;

            Place(next.Tile, next.Pixels);
            pixels += next.Tile.Width * next.Tile.Height;
        }
    }

    /// <summary>Lets the colours of a tile be written, and adds the margin.</summary>
    public static byte[] Frame(Tile tile, Action<Tile, Span<byte>> write)
    {
        byte[] inner = new byte[tile.Width * tile.Height * 4];
        write(tile, inner);

        int rowLength = (tile.Width + MARGIN * 2) * 4;
        byte[] framed = new byte[rowLength * (tile.Height + MARGIN * 2)];
        for (int y = -MARGIN; y < tile.Height + MARGIN; y++)
        {
            ReadOnlySpan<byte> from = inner.AsSpan(Math.Clamp(y, 0, tile.Height - 1) * tile.Width * 4, tile.Width * 4);
            Span<byte> to = framed.AsSpan((y + MARGIN) * rowLength, rowLength);
            from.CopyTo(to[(MARGIN * 4)..]);
            from[..4].CopyTo(to);
            from[^4..].CopyTo(to[^4..]);
        }

        return framed;
    }

    public void Dispose()
    {
        foreach (TilePage page in pages)
        {
            page.Clear();
            page.Dispose();
        }
    }

    private byte[]? Paint(Tile tile, Func<Tile, byte[]?> paint)
    {
        try
        {
            return paint(tile);
        }
        catch (Exception error)
        {
            host.Report("Painting a picture failed", error);
            return null;
        }
    }

    private void Place(Tile tile, byte[] pixels)
    {
        if (tile.Page is { } known)
        {
            known.Replace(tile, pixels, MARGIN);
            return;
        }

        foreach (TilePage page in pages)
            if (page.Add(tile, pixels, MARGIN))
                return;

        TilePage? free = pages.Find(page => FrameNumber - page.LastUse > FRAMES_UNTIL_FREE);
        if (free is null)
            pages.Add(free = new TilePage(device, PAGE_SIZE) { LastUse = FrameNumber });
        else
            free.Clear();

        if (!free.Add(tile, pixels, MARGIN))
            host.Report($"A picture of {tile.Width} x {tile.Height} pixels is too large to be drawn");
    }
}
