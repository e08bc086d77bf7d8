namespace Kestrane.Engine;

/// <summary>Turns the picture of a letter into distances from its edge, so that it can be drawn in any size and with an outline.</summary>
internal sealed class DistanceField
{
    private const float FAR = 1e12f;

    private readonly int width, height;
    private readonly float[] outside, inside;

    /// <param name="shape">Its coverage gives the edge to a fraction of a pixel.</param>
    /// <param name="margin">Pixels around it that are measured too.</param>
    public DistanceField(in LetterShape shape, int margin)
    {
        width = shape.Width + margin * 2;
        height = shape.Height + margin * 2;
        outside = new float[width * height];
        inside = new float[width * height];
        Array.Fill(outside, FAR);
        for (int y = 0; y < shape.Height; y++)
            for (int x = 0; x < shape.Width; x++)
            {
                float covered = shape.Coverage[y * shape.Width + x] / 255f, edge = 0.5f - covered;
                int at = (y + margin) * width + x + margin;
                outside[at] = covered >= 1f ? 0f : covered <= 0f ? FAR : MathF.Max(0f, edge) * MathF.Max(0f, edge);
                inside[at] = covered >= 1f ? FAR : covered <= 0f ? 0f : MathF.Max(0f, -edge) * MathF.Max(0f, -edge);
            }

        Spread(outside);
        Spread(inside);
    }

    /// <summary>The distance from the letter's edge in pixels, below zero within the letter. Interpolated between the pixels.</summary>
    public float At(float x, float y)
    {
        x = Math.Clamp(x - 0.5f, 0f, width - 1.001f);
        y = Math.Clamp(y - 0.5f, 0f, height - 1.001f);
        int left = (int)x, top = (int)y;
        float upper = float.Lerp(At(left, top), At(left + 1, top), x - left);
        float lower = float.Lerp(At(left, top + 1), At(left + 1, top + 1), x - left);
        return float.Lerp(upper, lower, y - top);
    }

    private float At(int x, int y)
    {
        int at = Math.Min(y, height - 1) * width + Math.Min(x, width - 1);
        return MathF.Sqrt(outside[at]) - MathF.Sqrt(inside[at]);
    }

    /// <summary>The exact squared distance to the nearest known pixel: first down the columns, then along the rows.</summary>
    private void Spread(float[] squares)
    {
        int longest = Math.Max(width, height);
        float[] line = new float[longest], starts = new float[longest + 1];
        int[] lowest = new int[longest];
        for (int x = 0; x < width; x++)
            SpreadLine(squares, x, width, height, line, starts, lowest);
        for (int y = 0; y < height; y++)
            SpreadLine(squares, y * width, 1, width, line, starts, lowest);
    }

    /// <summary>Each known distance is a parabola over the line; the lowest of them counts.</summary>
    private static void SpreadLine(float[] squares, int first, int step, int length, float[] line, float[] starts, int[] lowest)
    {
        for (int i = 0; i < length; i++)
            line[i] = squares[first + i * step];

        int last = 0;
        lowest[0] = 0;
        starts[0] = float.NegativeInfinity;
        starts[1] = float.PositiveInfinity;
        for (int i = 1; i < length; i++)
        {
            float crossing = Cross(i, lowest[last]);
            while (crossing <= starts[last])
                crossing = Cross(i, lowest[--last]);

            lowest[++last] = i;
            starts[last] = crossing;
            starts[last + 1] = float.PositiveInfinity;
        }

        for (int i = 0, at = 0; i < length; i++)
        {
            while (starts[at + 1] < i)
                at++;
            squares[first + i * step] = (i - lowest[at]) * (i - lowest[at]) + line[lowest[at]];
        }

        float Cross(int i, int j) => (line[i] + i * i - line[j] - j * j) / (2f * (i - j));
    }
}
