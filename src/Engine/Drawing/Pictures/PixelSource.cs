using SkiaSharp;

namespace Kestrane.Engine;

internal sealed class PixelSource(SKBitmap pixels) : PictureSource(pixels.Width, pixels.Height)
{
    public override bool Draw(SKCanvas canvas)
    {
        Draw(canvas, pixels);
        return true;
    }
}
