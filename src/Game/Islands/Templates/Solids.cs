namespace Kestrane.Ombrix;

/// <summary>Simple shapes that stand on the ground. Their front faces -z, towards the camera.</summary>
internal static class Solids
{
    private const float BEVEL = 0.035f;

    public static Mesh Block(float width, float height, float depth, Color color, float bevel = BEVEL) =>
        new Mesh().Add(new Mesh().Box(new Vector3(width, height, depth), bevel, color), new Vector3(0f, height / 2f, 0f));

    /// <summary>A cylinder, or a cone if the top is narrower.</summary>
    public static Mesh Drum(float radius, float height, Color color, float top = -1f, int segments = 24)
    {
        float upper = top < 0f ? radius : top;
        float bevel = MathF.Min(BEVEL, height / 4f);
        return new Mesh().Lathe(
            segments, (0f, 0f, color), (radius, 0f, color), (float.Lerp(radius, upper, 0.9f), height - bevel, color),
            (MathF.Max(0f, upper - bevel), height, color), (0f, height, color));
    }

    /// <summary>An upright, flat shape. Its corners are given by x and height.</summary>
    public static Mesh Slab(float depth, Color color, params Vector2[] outline)
    {
        Vector2 middle = outline.Aggregate(Vector2.Zero, (sum, corner) => sum + corner) / outline.Length;
        Vector2[] lying = [.. outline.Select(corner => (corner - middle) * new Vector2(1f, -1f))];
        return new Mesh().Add(
            new Mesh().Prism(depth, color, lying, bevel: MathF.Min(BEVEL, depth / 4f)), new Vector3(middle, -depth / 2f),
                new Vector3(90f, 0f, 0f));
    }

    /// <summary>An upright ring that stands on its lowest point. Turn it by 90 degrees about x to lay it down.</summary>
    public static Mesh Hoop(float radius, float thickness, Color color, int segments = 28)
    {
        const int ROUND = 8;
        var outline = new (float, float, Color)[ROUND + 1];
        for (int i = 0; i <= ROUND; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / ROUND);
            outline[i] = (radius + cos * thickness, sin * thickness, color);
        }

        return new Mesh().Add(new Mesh().Lathe(segments, outline), new Vector3(0f, radius, 0f), new Vector3(90f, 0f, 0f));
    }

    /// <summary>The hull of a boat, pointed at both ends, with a deck. It stands on its keel.</summary>
    public static Mesh Hull(float length, float width, float height, Color color, Color? deck = null)
    {
        Vector2[] Outline(float share) =>
        [
            new(-length / 2f * share, 0f), new(-length * 0.3f * share, -width / 2f * share),
                new(length * 0.26f * share, -width / 2f * share),
            new(length / 2f * share, 0f), new(length * 0.26f * share, width / 2f * share),
                new(-length * 0.3f * share, width / 2f * share)
        ];
        const float KEEL = 0.74f;
        return new Mesh().Prism(height, color, Outline(KEEL), 1f / KEEL, 0.03f)
            .Add(new Mesh().Prism(0.06f, color.Lighter(0.6f), Outline(1.04f), 1f, 0.02f), new Vector3(0f, height - 0.05f, 0f))
            .Add(new Mesh().Prism(0.03f, deck ?? Paint.PaleWood, Outline(0.88f)), new Vector3(0f, height, 0f));
    }

    /// <summary>A round stick from one point to another.</summary>
    public static Mesh Stick(Vector3 from, Vector3 to, float radius, Color color)
    {
        Vector3 way = to - from;
        float flat = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        Vector3 angles = new(float.RadiansToDegrees(MathF.Atan2(flat, way.Y)),
            float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)), 0f);
        return new Mesh().Add(Forms.Pole(radius, way.Length(), color), from, angles);
    }

    /// <summary>A series of round sticks from point to point.</summary>
    public static Mesh Rail(float radius, Color color, params Vector3[] points)
    {
        Mesh rail = new();
        for (int i = 0; i + 1 < points.Length; i++)
            rail.Add(Stick(points[i], points[i + 1], radius, color), default);
        return rail;
    }

    public static Mesh Star(float radius, float depth, Color color, int points = 5)
    {
        var outline = new Vector2[points * 2];
        for (int i = 0; i < outline.Length; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / points);
            outline[i] = new Vector2(sin, cos) * (i % 2 == 0 ? radius : radius * 0.5f);
        }

        return Slab(depth, color, outline);
    }
}
