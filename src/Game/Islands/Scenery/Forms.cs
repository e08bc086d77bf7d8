namespace Kestrane.Ombrix;

/// <summary>Basic meshes, from which islands and pillars are built.</summary>
internal static class Forms
{
    private const int FEW = 10;

    /// <summary>Poles below this radius, in metres, need only half as many sides.</summary>
    private const float THIN = 0.05f;

    /// <summary>The length in metres of each side of a ball.</summary>
    private const float SIDE = 0.13f;
    private const int MIN_SIDES = 9;
    private const int MAX_SIDES = 18;

    /// <summary>A ball, which can be flat or long. Small ones need fewer sides.</summary>
    public static Mesh Ball(float radius, float height, Color low, Color? high = null, int segments = 0)
    {
        int sides = segments > 0 ? segments : Math.Clamp((int)(radius * MathF.Tau / SIDE), MIN_SIDES, MAX_SIDES);
        const int RINGS = 7;
        var outline = new (float, float, Color)[RINGS];
        for (int i = 0; i < RINGS; i++)
        {
            (float sin, float cos) = MathF.SinCos((i / (RINGS - 1f) - 0.5f) * MathF.PI);
            outline[i] = (i is 0 or RINGS - 1 ? 0f : cos * radius, (sin + 1f) * height / 2f, Mix(low, high ?? low, i / (RINGS - 1f)));
        }

        return new Mesh().Lathe(sides, outline);
    }

    /// <summary>An upright pole. Without a radius for its top, it is a cylinder.</summary>
    public static Mesh Pole(float radius, float height, Color color, float topRadius = -1f) => new Mesh().Lathe(
        radius < THIN ? FEW / 2 : FEW, (radius, 0f, color), (topRadius < 0f ? radius : topRadius, height, color), (0f, height, color));

    public static Mesh Flame(float height) => new Mesh().Lathe(
        FEW, (0f, 0f, Paint.Red), (height * 0.24f, height * 0.16f, Paint.Red), (height * 0.27f, height * 0.3f, Paint.Orange),
        (height * 0.16f, height * 0.6f, Paint.Yellow), (0f, height, Paint.Light));

    /// <summary>A flat, irregular mound with a shore.</summary>
    public static Mesh Ground(float radius, float height, Color shore, Color low, Color high, int seed = 0)
    {
        Mesh ground = new();
        for (int i = 0; i < 3; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 3f + seed);
            float part = radius * (0.78f - 0.1f * i), away = radius * 0.34f;
            ground.Add(Mound(part, height * (1f - 0.16f * i), shore, low, high), new(cos * away, 0f, sin * away));
        }

        return ground;
    }

    /// <summary>Scatters copies of a mesh over a round area, in different sizes.</summary>
    public static Mesh Scatter(this Mesh ground, Mesh thing, int count, float radius, Func<float, float> heightAt, int seed = 0)
    {
        Random random = new(seed * 31 + count);
        for (int i = 0; i < count; i++)
        {
            // Turning by 2.4 radians each time, like the seeds of a sunflower, never puts two copies in the same place.
            (float sin, float cos) = MathF.SinCos(i * 2.4f + seed);
            float away = radius * MathF.Sqrt((i + 0.5f) / count);
            ground.Add(thing, new(cos * away, heightAt(away), sin * away), new(0f, random.Next(360), 0f), 0.75f + 0.5f * random.NextSingle());
        }

        return ground;
    }

    /// <summary>Places copies of a mesh in a circle.</summary>
    public static Mesh Around(this Mesh ground, Mesh thing, int count, float radius, float height, float tilt = 0f, float start = 0f)
    {
        for (int i = 0; i < count; i++)
        {
            float angle = (i + start) * 360f / count;
            (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(angle));
            ground.Add(thing, new(sin * radius, height, cos * radius), new(tilt, angle, 0f));
        }

        return ground;
    }

    public static Color Mix(Color one, Color other, float share) => Color.Lerp(one, other, share);

    private static Mesh Mound(float radius, float height, Color shore, Color low, Color high) => new Mesh().Lathe(
        20, (radius * 1.10f, -0.7f, Mix(shore, Color.Black, 0.2f)), (radius * 1.05f, -0.06f, shore), (radius * 1.02f, 0.05f, shore),
        (radius * 0.95f, 0.12f, shore), (radius * 0.91f, 0.15f, low), (radius * 0.86f, height * 0.42f, low),
        (radius * 0.70f, height * 0.72f, high), (radius * 0.4f, height * 0.94f, high), (0f, height, high));
}
