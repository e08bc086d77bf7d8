namespace Kestrane.EndToEnd;

/// <summary>A picture of the screen from the upper left on, with colours as 0xRRGGBB.</summary>
internal sealed record Pixels(int Width, int Height, int[] Colors)
{
    private const int LEAST_AREA = 600;

    /// <summary>The middle of all pixels that have the colour; null if there are hardly any.</summary>
    public (int X, int Y)? Find(Func<int, int, int, bool> isColor)
    {
        long count = 0, sumX = 0, sumY = 0;
        for (int i = 0; i < Colors.Length; i++)
        {
            if (!isColor(Colors[i] >> 16, (Colors[i] >> 8) & 0xFF, Colors[i] & 0xFF))
                continue;

            count++;
            sumX += i % Width;
            sumY += i / Width;
        }

        return count < LEAST_AREA ? null : ((int)(sumX / count), (int)(sumY / count));
    }
}
