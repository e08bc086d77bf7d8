using SkiaSharp;

namespace Kestrane.Engine;

internal abstract class PictureSource(int width, int height)
{
    public int Width { get; } = width;
    public int Height { get; } = height;

    /// <summary>Draws the picture in its own size, on any thread. False if it can't be read.</summary>
    public abstract bool Draw(SKCanvas canvas);

    protected void Draw(SKCanvas canvas, SKBitmap bitmap)
    {
        using SKImage image = SKImage.FromBitmap(bitmap);
        canvas.DrawImage(image, new SKRect(0f, 0f, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
