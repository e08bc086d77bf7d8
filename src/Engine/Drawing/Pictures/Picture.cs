using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>A photo or drawing. It keeps its source, and is painted in the size in which it is displayed.</summary>
public sealed class Picture
{
    /// <summary>Files may come from outside, and even a small file can claim any size.</summary>
    private const int MAX_SIDE = 8192;

    private static readonly SemaphoreSlim checking = new(1);

    private readonly PictureSource? source;
    private readonly int x, y;
    private bool isRound;
    private Picture? round;

    /// <summary>Stands in for a missing picture: drawn as a plain patch.</summary>
    public Picture() : this(null, 0, 0, 1, 1, default) { }

    private Picture(PictureSource? source, int x, int y, int width, int height, Insets border)
    {
        this.source = source;
        (this.x, this.y) = (x, y);
        Width = width;
        Height = height;
        Border = border;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture's size in units of the design, where no layout sets another one.</summary>
    internal Vector2 NaturalSize => new Vector2(Width, Height) / PixelsPerUnit;

    /// <summary>The edges that keep their size when the picture is stretched, in units of the design.</summary>
    public Insets Border { get; }

    /// <summary>More than 1 for a picture with more pixels than the design has units.</summary>
    private float PixelsPerUnit { get; init; } = 1f;
    internal bool IsMissing => source is null;

    /// <summary>A drawing is sharp in any size; a photo is never painted larger than it is.</summary>
    internal bool IsDrawing => source is DrawingSource or MeshSource;

    /// <summary>Copies of the picture on the graphics card, one for each size in which it was needed. They belong to the painter.</summary>
    internal List<Tile> Tiles { get; private init; } = [];

    /// <summary>The picture can't be seen in any size yet, and will be soon.</summary>
    internal bool IsComing => !IsMissing && !Tiles.Exists(static tile => tile.Page is not null || (tile.IsAsked && !tile.IsUnderway));

    /// <summary>The frame's number in a film. Until this frame is painted, copies with a lower number are shown.</summary>
    internal int Number { get; private init; }

    /// <summary>Reads a PNG, JPEG or WebP file, on any thread. Null if the file is none of these.</summary>
    public static Picture? Decode(byte[] file)
    {
        if (FileSource.Open(file) is not { } source || source.Width > MAX_SIDE || source.Height > MAX_SIDE)
            return null;

        // The file may come from anywhere, so it is decoded once now to find out whether it is valid.
        using SKBitmap? whole = source.Decode();
        return whole is null ? null : new(source, 0, 0, source.Width, source.Height, default);
    }

    /// <summary>
    /// Like <see cref="Decode"/>, on another thread, and one file after the other: a large one takes some hundred megabytes while it is checked,
    /// and a server may offer many.
    /// </summary>
    public static async Task<Picture?> DecodeAside(byte[] file)
    {
        await checking.WaitAsync().ConfigureAwait(false);
        try
        {
            return await Task.Run(() => Decode(file)).ConfigureAwait(false);
        }
        finally
        {
            checking.Release();
        }
    }

    /// <summary>
    /// The next frame of a film, from the bytes of a file. It is decoded only if it is displayed; until then the frame before it is shown. Null if
    /// the file is no picture.
    /// </summary>
    public Picture? GetNext(byte[] file)
    {
        if (FileSource.Open(file) is not { } next || next.Width > MAX_SIDE || next.Height > MAX_SIDE)
            return null;

        return (next.Width, next.Height) == (Width, Height) && Border == default
            ? new(next, 0, 0, Width, Height, default) { Tiles = Tiles, Number = Number + 1 }
            : new(next, 0, 0, next.Width, next.Height, default);
    }

    /// <summary>
    /// The circle in the middle of a photo, for round frames. A picture whose corners are transparent has a shape of its own, and keeps it.
    /// </summary>
    public Picture Round => round ??= new(source, x, y, Width, Height, Border) { isRound = true };

    /// <summary>Renders a mesh, turned by that many degrees. The mesh must not change afterwards.</summary>
    public static Picture Of(Mesh mesh, float yaw)
    {
        MeshSource source = new(mesh, yaw);
        return new(source, 0, 0, source.Width, source.Height, default);
    }

    /// <summary>A part of the picture, in pixels from the upper left; the border keeps its size when the part is stretched.</summary>
    public Picture Cut(int x, int y, int width, int height, Insets border = default)
    {
        int left = Math.Clamp(x, 0, Width - 1), top = Math.Clamp(y, 0, Height - 1);
        int right = Math.Clamp(x + width, left + 1, Width), bottom = Math.Clamp(y + height, top + 1, Height);
        return new(source, this.x + left, this.y + top, right - left, bottom - top, border);
    }

    /// <summary>The whole picture with a border that keeps its size when the rest is stretched.</summary>
    /// <param name="border">In the picture's own pixels.</param>
    /// <param name="pixelsPerUnit">How many of these pixels make one unit of the design.</param>
    public Picture WithBorder(Insets border, float pixelsPerUnit) => new(source, x, y, Width, Height, new(
        border.Left / pixelsPerUnit, border.Top / pixelsPerUnit, border.Right / pixelsPerUnit, border.Bottom / pixelsPerUnit))
    {
        PixelsPerUnit = pixelsPerUnit
    };

    public byte[] ToPng()
    {
        using SKBitmap bitmap = Paint(Width, Height) ?? new SKBitmap(1, 1);
        using SKData data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Opens one of the game's own files: a photo, or an SVG drawing that may name its border in the first line.</summary>
    internal static Picture? Open(string path)
    {
        if (Path.GetExtension(path) != ".svg")
            return FileSource.Open(File.ReadAllBytes(path)) is { } photo ? new(photo, 0, 0, photo.Width, photo.Height, default) : null;

        DrawingSource drawing = new(File.ReadAllText(path));
        return new(drawing, 0, 0, drawing.Width, drawing.Height, drawing.Border);
    }

    /// <summary>Expects premultiplied alpha, row by row from the top.</summary>
    internal static Picture FromPixels(SKBitmap pixels) =>
        new(new PixelSource(pixels), 0, 0, pixels.Width, pixels.Height, default);

    /// <summary>Paints the whole picture in that size, on any thread. Null if its source can't be decoded.</summary>
    internal SKBitmap? Paint(int width, int height)
    {
        if (source is null)
            return null;

        SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale((float)width / Width, (float)height / Height);
        canvas.Translate(-x, -y);
        if (!source.Draw(canvas))
        {
            bitmap.Dispose();
            return null;
        }

        if (isRound && bitmap.GetPixel(0, 0).Alpha == byte.MaxValue)
            CutRound(canvas);
        return bitmap;
    }

    private void CutRound(SKCanvas canvas)
    {
        float radius = Math.Min(Width, Height) / 2f;
        using SKRoundRect circle = new(SKRect.Create(x + Width / 2f - radius, y + Height / 2f - radius, 2f * radius, 2f * radius), radius);
        canvas.ClipRoundRect(circle, SKClipOperation.Difference, antialias: true);
        canvas.Clear(SKColors.Transparent);
    }
}
