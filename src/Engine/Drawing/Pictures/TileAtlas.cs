using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// Keeps everything flat that is drawn in few textures. Other threads paint the tiles; the game's thread only uploads them, some in each
/// frame.
/// </summary>
internal sealed class TileAtlas(GameHost host, GraphicsDevice device) : IDisposable
{
    /// <summary>The outermost pixels of a tile are repeated around it, or its neighbours would shine in when it is stretched.</summary>
    private const int MARGIN = 1;
    private const int PAGE_WIDTH = 2048, PAGE_HEIGHT = 1024;
    private const int PIXELS_PER_FRAME = 400_000;

    /// <summary>A tile with more pixels has a page of its own: on a shared page, its room would stay taken.</summary>
    private const int PIXELS_OF_LARGE_ONE = 250_000;

    /// <summary>A page that wasn't drawn from for so long is reused when another one would be needed.</summary>
    private const double SECONDS_UNTIL_FREE = 2;

    /// <summary>A page that wasn't drawn from for so long is disposed, as its tiles are quickly painted again.</summary>
    private const double SECONDS_UNTIL_GONE = 30;

    /// <summary>
    /// The copy of a large picture is disposed sooner if the picture was seen in another size since. A picture that grows when it appears
    /// leaves several copies, of up to 4 MB each; if one of these sizes is needed again, another copy is stretched until it is painted.
    /// </summary>
    private const double SECONDS_UNTIL_OUTGROWN = 5;

    /// <summary>
    /// The pause between emptying two pages. In a very large window all pages are in use at once, and without a pause their tiles would
    /// move from page to page for ever.
    /// </summary>
    private const double SECONDS_BETWEEN_LEAVING = 10;

    /// <summary>
    /// A page of which a smaller part is still in use is emptied, so that it can be disposed: its tiles in use move to the newest page.
    /// </summary>
    private const float SPARSE = 0.3f;

    private readonly List<TilePage> pages = [], singlePages = [];
    private readonly byte[] band = new byte[1 << 18];
    private readonly ConcurrentQueue<(Tile Tile, SKBitmap? Pixels)> painted = new();
    private int underway;
    private double lastLeaving = -SECONDS_BETWEEN_LEAVING;

    public int FrameNumber { get; private set; }

    /// <summary>It doesn't leap ahead after a break, so pages that were seen just before the break stay.</summary>
    private double Now => host.TimeInSight;

    /// <summary>A visible tile hasn't been painted yet.</summary>
    public bool IsBusy => underway > 0;

    /// <summary>The next <see cref="Update"/> has something to upload.</summary>
    public bool HasNews => !painted.IsEmpty;

    public Tile White { get; } = new(2, 2);

    /// <summary>Has a tile painted, unless that is being done already.</summary>
    /// <param name="paint">Called on any thread; returns the colours with the margin around them, see <see cref="Frame"/>.</param>
    public void Ask(Tile tile, Func<Tile, SKBitmap?> paint)
    {
        if (tile.IsAsked)
            return;

        tile.IsAsked = tile.IsUnderway = true;
        underway++;
        ThreadPool.UnsafeQueueUserWorkItem(_ => painted.Enqueue((tile, Paint(tile, paint))), null);
    }

    /// <summary>Marks the tile as in use. True if it can be drawn now.</summary>
    public bool Use(Tile tile)
    {
        if (tile.Page is not { } page)
            return false;

        page.LastUse = tile.LastUse = Now;
        return true;
    }

    /// <summary>Uploads painted tiles, and empties unused pages. Runs once a frame, before anything is drawn.</summary>
    public void Update()
    {
        FrameNumber++;
        LetGo(pages);
        LetGo(singlePages);
        LeaveSparsePage();
        if (!White.IsAsked)
            Ask(White, static tile => Frame(tile, Enumerable.Repeat(byte.MaxValue, tile.Width * tile.Height * 4).ToArray()));

        for (int carried = 0; carried < PIXELS_PER_FRAME && painted.TryDequeue(out (Tile Tile, SKBitmap? Pixels) next);)
        {
            underway--;
            next.Tile.IsUnderway = false;
            if (next.Pixels is not { } pixels)
                continue;

            using (pixels)
                Place(next.Tile, pixels);
            carried += next.Tile.Width * next.Tile.Height;

            // An upload binds another texture without the device's knowledge, which would then draw with that one.
            device.Textures[0] = device.Textures[1] = null;
        }
    }

    /// <summary>Adds the margin to the colours of a tile, which come row by row.</summary>
    public static SKBitmap Frame(Tile tile, ReadOnlySpan<byte> colors)
    {
        SKBitmap framed = new(new SKImageInfo(tile.Width + MARGIN * 2, tile.Height + MARGIN * 2, SKColorType.Rgba8888, SKAlphaType.Premul));
        Span<byte> rows = framed.GetPixelSpan();
        for (int y = -MARGIN; y < tile.Height + MARGIN; y++)
        {
            ReadOnlySpan<byte> from = colors.Slice(Math.Clamp(y, 0, tile.Height - 1) * tile.Width * 4, tile.Width * 4);
            Span<byte> to = rows.Slice((y + MARGIN) * framed.RowBytes, framed.RowBytes);
            from.CopyTo(to[(MARGIN * 4)..]);
            from[..4].CopyTo(to);
            from[^4..].CopyTo(to[^4..]);
        }

        return framed;
    }

    public void Dispose()
    {
        foreach (TilePage page in pages.Concat(singlePages))
            page.Dispose();
    }

    private void LetGo(List<TilePage> pages)
    {
        for (int i = pages.Count - 1; i >= 0; i--)
        {
            double unseen = Now - pages[i].LastUse;
            if (unseen <= (pages[i].IsLeft ? SECONDS_UNTIL_FREE : SECONDS_UNTIL_GONE)
                && !(pages == singlePages && unseen > SECONDS_UNTIL_OUTGROWN && pages[i].IsOutgrown))
                continue;

            pages[i].Dispose();
            pages.RemoveAt(i);
        }
    }

    private void LeaveSparsePage()
    {
        if (pages.Count < 2 || Now - lastLeaving < SECONDS_BETWEEN_LEAVING)
            return;

        // The newest page takes what moves, so it is never left itself.
        lastLeaving = Now;
        for (int i = 0; i + 1 < pages.Count; i++)
            if (!pages[i].IsLeft && pages[i].MeasureUse(Now - SECONDS_UNTIL_FREE) < SPARSE)
            {
                pages[i].Leave();
                return;
            }
    }

    private SKBitmap? Paint(Tile tile, Func<Tile, SKBitmap?> paint)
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

    private void Place(Tile tile, SKBitmap pixels)
    {
        if (tile.Page is { IsLeft: false } known)
        {
            known.Replace(tile, pixels, MARGIN);
            return;
        }

        if (pixels.Width * pixels.Height > PIXELS_OF_LARGE_ONE || pixels.Width > PAGE_WIDTH || pixels.Height > PAGE_HEIGHT)
        {
            TilePage single = new(device, pixels.Width, pixels.Height, band) { LastUse = Now };
            single.Add(tile, pixels, MARGIN);
            singlePages.Add(single);
            return;
        }

        foreach (TilePage page in pages)
            if (page.Add(tile, pixels, MARGIN))
                return;

        BeginPage().Add(tile, pixels, MARGIN);
    }

    private TilePage BeginPage()
    {
        TilePage? page = pages.Find(page => Now - page.LastUse > SECONDS_UNTIL_FREE);
        page?.Clear();
        page ??= new TilePage(device, PAGE_WIDTH, PAGE_HEIGHT, band);
        page.LastUse = Now;

        // The one that was begun last comes last.
        pages.Remove(page);
        pages.Add(page);

        // Most tiles of the oldest page aren't in use any more, and the others move on. So it is free when the next page is needed.
        if (pages.Count > 1 && Now - lastLeaving >= SECONDS_BETWEEN_LEAVING)
        {
            pages[0].Leave();
            lastLeaving = Now;
        }

        return page;
    }
}
