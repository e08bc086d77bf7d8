namespace Kestrane.Ombrix;

/// <summary>Walls, roofs and other parts of houses.</summary>
internal static class Houses
{
    private const float OVERHANG = 0.14f;
    private const float TILE = 0.07f;

    /// <summary>The edges are sharp, because rounded ones wouldn't be visible from afar, and a sharp box has a ninth of the triangles.</summary>
    private const float BEVEL = 0.03f;

    /// <summary>A house on a plinth. The ridge of its roof runs across; the door and windows are at the front.</summary>
    public static Mesh House(float width, float height, float depth, Color wall, Color roof, float roofHeight = 0.6f, float bevel = BEVEL) =>
        Walls(width, height, depth, wall, bevel)
            .Add(Gable(depth, roofHeight, width, roof, wall, bevel), new Vector3(0f, height, 0f), new Vector3(0f, 90f, 0f));

    public static Mesh Walls(float width, float height, float depth, Color wall, float bevel = BEVEL) =>
        Solids.Block(width, height, depth, wall, bevel)
            .Add(Solids.Block(width + 0.08f, 0.12f, depth + 0.08f, Paint.Stone, bevel), default);

    /// <summary>A roof with two slopes, whose ridge runs from the front to the back. Width and depth are those of the walls.</summary>
    public static Mesh Gable(float width, float height, float depth, Color roof, Color wall, float bevel = BEVEL)
    {
        // The roof is turned by 90 degrees, so its depth is the width of the walls.
        float half = width / 2f, slope = MathF.Sqrt(half * half + height * height),
            tilt = float.RadiansToDegrees(MathF.Atan2(height, half));
        float length = slope + OVERHANG;
        Mesh side = new Mesh().Box(new Vector3(length, TILE, depth + OVERHANG * 2f), bevel, roof);
        Vector3 middle = new(half - MathF.Cos(float.DegreesToRadians(tilt)) * (slope - length / 2f),
            MathF.Sin(float.DegreesToRadians(tilt)) * (slope - length / 2f), 0f);
        return Solids.Slab(depth - 0.02f, wall, new(-half, 0f), new(half, 0f), new(0f, height))
            .Add(side, middle with { Y = middle.Y + TILE / 2f }, new Vector3(0f, 0f, -tilt))
            .Add(side, new Vector3(-middle.X, middle.Y + TILE / 2f, 0f), new Vector3(0f, 0f, tilt))
            .Add(new Mesh().Box(new Vector3(0.12f, 0.1f, depth + OVERHANG * 2f + 0.04f), bevel, roof.Lighter()),
            new Vector3(0f, height + TILE, 0f));
    }

    /// <summary>A roof with four slopes that meet in a point, or at a smaller square.</summary>
    public static Mesh Hip(float width, float height, float depth, Color roof, float top = 0f)
    {
        float x = width / 2f + OVERHANG, z = depth / 2f + OVERHANG;
        return new Mesh().Prism(0.07f, roof.Darker(), [new(-x, -z), new(x, -z), new(x, z), new(-x, z)], bevel: 0.02f)
            .Add(new Mesh().Prism(height, roof, [new(-x, -z), new(x, -z), new(x, z), new(-x, z)], top),
            new Vector3(0f, 0.07f, 0f));
    }

    /// <summary>A pointed round roof with a ball on its tip.</summary>
    public static Mesh Spire(float radius, float height, Color roof) => new Mesh()
        .Lathe(24, (0f, 0f, roof.Darker()), (radius + 0.1f, 0f, roof.Darker()), (radius + 0.1f, 0.05f, roof),
        (radius * 0.5f, height * 0.45f, roof), (0.03f, height, roof.Lighter()), (0f, height, roof))
        .Add(Forms.Ball(0.06f, 0.12f, Paint.Gold, segments: 10), new Vector3(0f, height - 0.02f, 0f));

    public static Mesh Dome(float radius, float height, Color low, Color? high = null)
    {
        const int RINGS = 7;
        var outline = new (float, float, Color)[RINGS];
        for (int i = 0; i < RINGS; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.PI / 2f / (RINGS - 1));
            outline[i] = (i == RINGS - 1 ? 0f : cos * radius, sin * height, Forms.Mix(low, high ?? low.Lighter(), sin));
        }

        return new Mesh().Lathe(24, outline);
    }

    public static Mesh Door(Color color, float width = 0.3f, float height = 0.52f) =>
        Solids.Block(width + 0.1f, height + 0.06f, 0.06f, Paint.White)
            .Add(Solids.Block(width, height, 0.09f, color), default)
            .Add(Forms.Ball(0.025f, 0.05f, Paint.Gold, segments: 6), new Vector3(width * 0.3f, height * 0.42f, -0.05f));

    public static Mesh Window(float width = 0.26f, float height = 0.28f, Color? frame = null, Color? glass = null) =>
        Solids.Block(width + 0.08f, height + 0.08f, 0.05f, frame ?? Paint.White)
            .Add(Solids.Block(width, height, 0.07f, glass ?? Paint.Glass), new Vector3(0f, 0.04f, 0f))
            .Add(Solids.Block(0.03f, height, 0.09f, frame ?? Paint.White, 0.01f), new Vector3(0f, 0.04f, 0f))
            .Add(Solids.Block(width + 0.14f, 0.05f, 0.12f, frame ?? Paint.White), new Vector3(0f, -0.02f, -0.02f));

    public static Mesh Chimney(float height = 0.5f, Color? color = null) =>
        Solids.Block(0.18f, height, 0.18f, color ?? Paint.Brick)
            .Add(Solids.Block(0.24f, 0.07f, 0.24f, Paint.Stone), new Vector3(0f, height, 0f));

    /// <summary>A striped awning that slopes down to the front. Its upper edge is at height 0.</summary>
    public static Mesh Awning(float width, float depth, Color one, Color other, int stripes = 6)
    {
        Mesh awning = new();
        float each = width / stripes;
        for (int i = 0; i < stripes; i++)
        {
            Color color = i % 2 == 0 ? one : other;
            float x = (i + 0.5f) * each - width / 2f;
            awning.Add(new Mesh().Box(new Vector3(each, 0.05f, depth), 0.01f, color),
                new Vector3(x, -depth * 0.2f, -depth * 0.46f), new Vector3(-24f, 0f, 0f));
            awning.Add(Forms.Ball(each * 0.48f, 0.09f, color, segments: 8),
                new Vector3(x, -depth * 0.42f - 0.05f, -depth * 0.92f));
        }

        return awning;
    }

    /// <param name="size">The size of the cloth.</param>
    public static Mesh Flag(float height, Color color, float size = 1f) => Forms.Pole(0.022f * size, height, Paint.White)
        .Add(Solids.Slab(0.03f, color, new(0f, 0f), new(0.34f, 0.1f), new(0f, 0.22f)), new Vector3(0.02f, height - 0.24f * size, 0f), default, size)
        .Add(Forms.Ball(0.035f, 0.07f, Paint.Gold, segments: 8), new Vector3(0f, height, 0f));

    /// <summary>A round tower with a pointed roof.</summary>
    public static Mesh Tower(float radius, float height, Color wall, Color roof, float roofHeight = 0.8f) =>
        Solids.Drum(radius, height, wall, radius * 0.94f)
            .Add(Solids.Drum(radius + 0.05f, 0.14f, Paint.Stone), default)
            .Add(Solids.Drum(radius + 0.05f, 0.08f, wall.Lighter()), new Vector3(0f, height - 0.06f, 0f))
            .Add(Spire(radius, roofHeight, roof), new Vector3(0f, height, 0f));
}
