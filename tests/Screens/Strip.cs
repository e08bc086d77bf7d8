using Kestrane.Ombrix;
using SkiaSharp;

namespace Kestrane.Screens;

/// <summary>Puts several moments of one view into one picture, in reading order.</summary>
internal static class Strip
{
    private const int COLUMNS = 4;
    private const int GAP = 6;

    public static byte[] Join(IReadOnlyList<Picture> moments)
    {
        int columns = Math.Min(moments.Count, COLUMNS), rows = (moments.Count + columns - 1) / columns;
        int width = moments[0].Width + GAP, height = moments[0].Height + GAP;
        using SKBitmap whole = new(columns * width - GAP, rows * height - GAP);
        using SKCanvas canvas = new(whole);
        canvas.Clear(SKColors.White);
        for (int i = 0; i < moments.Count; i++)
        {
            using SKBitmap moment = SKBitmap.Decode(moments[i].ToPng());
            canvas.DrawBitmap(moment, i % columns * width, i / columns * height, SKSamplingOptions.Default);
        }

        using SKData data = whole.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
