using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>A photo in its compressed form. Its pixels take twenty times the memory, so it is decoded only when it is needed.</summary>
internal sealed class FileSource : PictureSource
{
    private readonly byte[] file;

    private FileSource(byte[] file, int width, int height) : base(width, height) => this.file = file;

    public static FileSource? Open(byte[] file)
    {
        using SKData data = SKData.CreateCopy(file);
        using SKCodec? codec = SKCodec.Create(data);
        return codec?.EncodedFormat is SKEncodedImageFormat.Png or SKEncodedImageFormat.Jpeg or SKEncodedImageFormat.Webp
            ? new(file, codec.Info.Width, codec.Info.Height)
            : null;
    }

    public SKBitmap? Decode() => SKBitmap.Decode(file, new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));

    public override bool Draw(SKCanvas canvas)
    {
        using SKBitmap? bitmap = Decode();
        if (bitmap is null)
            return false;

        Draw(canvas, bitmap);
        return true;
    }
}
