using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// Something to be shown, such as a photo or a drawing. It keeps what it was made from, and is painted in the size in which it
/// is seen.
/// </summary>
public sealed class Picture
{
    /// <summary>Files may come from outside, and a small one can claim any size.</summary>
    private const int MAX_SIDE = 8192;

    private readonly PictureSource? source;
    private readonly int x, y;

    /// <summary>One that is missing: a plain patch stands in for it.</summary>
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

    /// <summary>How large it is in units of the design where nothing else says so.</summary>
    internal Vector2 NaturalSize => new Vector2(Width, Height) / PixelsPerUnit;

    /// <summary>What keeps its size when it is stretched, in the same units.</summary>
    public Insets Border { get; }

    /// <summary>More than 1 for one that is finer than it is shown.</summary>
    private float PixelsPerUnit { get; init; } = 1f;
    internal bool IsMissing => source is null;

    /// <summary>A drawing is sharp in any size; a photo is never painted larger than it is.</summary>
    internal bool IsDrawing => source is DrawingSource or MeshSource;

    /// <summary>Its copies for the screen, in the sizes in which it was needed. They belong to the painter.</summary>
    internal List<Tile> Tiles { get; private init; } = [];

    /// <summary>Copies with a lower number show the one before it.</summary>
    internal int Number { get; private init; }

    /// <summary>From the bytes of a PNG, JPEG or WebP file, on any thread. Null if they are neither.</summary>
    public static Picture? Decode(byte[] file)
    {
        if (FileSource.Open(file) is not { } source || source.Width > MAX_SIDE || source.Height > MAX_SIDE)
            return null;

        // It comes from anywhere, so whether it can be shown is found out now.
        using SKBitmap? whole = source.Decode();
        return whole is null ? null : new(source, 0, 0, source.Width, source.Height, default);
    }

    /// <summary>
    /// The next one of a film, from such bytes too. It is unpacked only if it is seen, and until then the one before it is. Null if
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

    /// <summary>Of a form that no longer changes, turned by so many degrees.</summary>
    public static Picture Of(Mesh mesh, float yaw)
    {
        MeshSource source = new(mesh, yaw);
        return new(source, 0, 0, source.Width, source.Height, default);
    }

    /// <summary>A piece of it, in pixels from the upper left; the border keeps its size when the piece is stretched.</summary>
    public Picture Cut(int x, int y, int width, int height, Insets border = default)
    {
        int left = Math.Clamp(x, 0, Width - 1), top = Math.Clamp(y, 0, Height - 1);
        int right = Math.Clamp(x + width, left + 1, Width), bottom = Math.Clamp(y + height, top + 1, Height);
        return new(source, this.x + left, this.y + top, right - left, bottom - top, border);
    }

    /// <summary>All of it, to be stretched between its corners.</summary>
    /// <param name="border">In its own pixels.</param>
    /// <param name="pixelsPerUnit">How many of them lie on a unit of the design.</param>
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

    /// <summary>One of the game's own files: a photo, or a drawing that may name its border in its first line.</summary>
    internal static Picture? Open(string path)
    {
        if (Path.GetExtension(path) != ".svg")
            return FileSource.Open(File.ReadAllBytes(path)) is { } photo ? new(photo, 0, 0, photo.Width, photo.Height, default) : null;

        DrawingSource drawing = new(File.ReadAllText(path));
        return new(drawing, 0, 0, drawing.Width, drawing.Height, drawing.Border);
    }

    /// <summary>From colours with their alpha multiplied in, row by row from the top.</summary>
    internal static Picture FromPixels(SKBitmap pixels) =>
        new(new PixelSource(pixels), 0, 0, pixels.Width, pixels.Height, default);

    /// <summary>All of it in that size, on any thread. Null if it can't be shown.</summary>
    internal SKBitmap? Paint(int width, int height)
    {
        if (source is null)
            return null;

        SKBitmap bitmap = new(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale((float)width / Width, (float)height / Height);
        canvas.Translate(-x, -y);
        if (source.Draw(canvas))
            return bitmap;

        bitmap.Dispose();
        return null;
    }
}
