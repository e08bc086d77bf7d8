using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>
/// A tile of water that fits to itself on all sides: red is the web of light on the ground, green the height of the waves,
/// blue and alpha their slope. The sky takes its clouds from the waves.
/// </summary>
internal static class Ripples
{
    private const int SIZE = 256;
    private const int CELLS = 6;

    public static Texture2D Create(GraphicsDevice device)
    {
        Texture2D texture = new(device, SIZE, SIZE, true, SurfaceFormat.Color);
        Color[] points = Paint();
        int size = SIZE;
        for (int level = 0; size > 0; level++, size /= 2)
        {
            texture.SetData(level, null, points, 0, size * size);
            Halve(points, size);
        }

        return texture;
    }

    private static Color[] Paint()
    {
        float[] waves = new float[SIZE * SIZE];
        Color[] points = new Color[SIZE * SIZE];
        Vector2[] cells = ScatterCells();
        Parallel.For(0, SIZE, y =>
        {
            for (int x = 0; x < SIZE; x++)
                waves[y * SIZE + x] = Wave(new Vector2(x, y) / SIZE);
        });
        Parallel.For(0, SIZE, y =>
        {
            for (int x = 0; x < SIZE; x++)
            {
                float Height(int dx, int dy) => waves[(y + dy + SIZE) % SIZE * SIZE + (x + dx + SIZE) % SIZE];
                float across = (Height(1, 0) - Height(-1, 0)) * 12f, down = (Height(0, 1) - Height(0, -1)) * 12f;
                Vector2 place = new Vector2(x, y) / SIZE;
                points[y * SIZE + x] = new Color(Web(place, cells), Height(0, 0), 0.5f + across / 2f, 0.5f + down / 2f);
            }
        });
        return points;
    }

    /// <summary>A few waves that run in all directions and meet themselves at the edge of the tile. From 0 to 1.</summary>
    private static float Wave(Vector2 place)
    {
        ReadOnlySpan<(int X, int Y, float Phase, float Height)> waves =
        [
            (1, 2, 0.3f, 1f), (-2, 1, 1.9f, 1f), (3, 1, 4.1f, 0.7f), (1, -3, 2.7f, 0.7f), (-3, -2, 5.2f, 0.6f),
            (4, -3, 0.9f, 0.4f), (-2, 5, 3.3f, 0.4f), (6, 2, 1.2f, 0.25f), (-5, 5, 4.8f, 0.25f),
        ];
        float sum = 0f, most = 0f;
        foreach ((int x, int y, float phase, float height) in waves)
        {
            sum += height * MathF.Sin((place.X * x + place.Y * y) * MathF.Tau + phase);
            most += height;
        }

        return Math.Clamp(0.5f + sum / most * 0.9f, 0f, 1f);
    }

    private static Vector2[] ScatterCells()
    {
        Random random = new(7);
        Vector2[] cells = new Vector2[CELLS * CELLS];
        for (int i = 0; i < cells.Length; i++)
            cells[i] = new(0.1f + 0.8f * random.NextSingle(), 0.1f + 0.8f * random.NextSingle());
        return cells;
    }

    /// <summary>Bright where the two nearest cells are equally far.</summary>
    private static float Web(Vector2 place, Vector2[] cells)
    {
        Vector2 bend = new(MathF.Sin((place.Y * 2f + 0.1f) * MathF.Tau), MathF.Sin((place.X * 2f + 0.4f) * MathF.Tau));
        place = place * CELLS + bend * 0.22f + new Vector2(CELLS);
        int cellX = (int)place.X, cellY = (int)place.Y;
        float nearest = float.MaxValue, second = float.MaxValue;
        for (int y = cellY - 1; y <= cellY + 1; y++)
            for (int x = cellX - 1; x <= cellX + 1; x++)
            {
                float distance = Vector2.Distance(place, new Vector2(x, y) + cells[y % CELLS * CELLS + x % CELLS]);
                second = MathF.Min(second, MathF.Max(distance, nearest));
                nearest = MathF.Min(nearest, distance);
            }

        float line = 1f - Math.Clamp((second - nearest) / 0.34f, 0f, 1f);
        return line * line * (0.35f + 0.65f * nearest);
    }

    private static void Halve(Color[] points, int size)
    {
        for (int y = 0; y < size / 2; y++)
            for (int x = 0; x < size / 2; x++)
            {
                int corner = y * 2 * size + x * 2;
                Microsoft.Xna.Framework.Vector4 sum = points[corner].ToVector4() + points[corner + 1].ToVector4()
                    + points[corner + size].ToVector4() + points[corner + size + 1].ToVector4();
                points[y * (size / 2) + x] = new Color(sum / 4f);
            }
    }
}
