namespace Kestrane.Ombrix;

/// <summary>The ground that islands are built on: flat at height 0, with the sea half a metre below.</summary>
internal static class Land
{
    public const float SEA_LEVEL = -0.5f;
    private const float BEACH = 0.5f;
    private const float EDGE_X = 2.8f, EDGE_Z = 3.5f;

    /// <summary>The distance in metres between the decorations on the edge and the beach.</summary>
    private const float FRINGE = 0.25f;

    private static readonly Vector3[] usualPieces =
        [new(-1f, -1.9f, 1.9f), new(1.05f, -1.85f, 1.95f), new(-1.15f, 0.2f, 2.1f), new(1.2f, 0.15f, 2.05f), new(-0.8f, 2.1f, 2f),
            new(0.9f, 2.2f, 1.95f)];

    /// <summary>Ground that consists of overlapping round pieces, each given by x, z and its radius.</summary>
    public static Mesh Ground(Color shore, Color side, Color top, params Vector3[] pieces)
    {
        Mesh ground = new();
        foreach (Vector3 piece in pieces)
            ground.Add(Piece(piece.Z, shore, side, top), new Vector3(piece.X, 0f, piece.Y));
        return ground;
    }

    /// <summary>The usual ground, with space for two buildings in each of three rows.</summary>
    public static Mesh Ground(Color shore, Color side, Color top) => Ground(shore, side, top, usualPieces);

    /// <summary>A flat board with round corners and a beach around it, for the scenes of mini-games.</summary>
    public static Mesh Board(float width, float depth, float radius, Color color) => new Mesh()
        .Add(Slab(width + 2f * BEACH, depth + 2f * BEACH, radius + BEACH, Paint.Sand, 0.9f, 0.2f), new Vector3(0f, -1.2f, 0f))
        .Add(Slab(width, depth, radius, color, 0.4f, 0.12f), new Vector3(0f, -0.4f, 0f));

    /// <summary>Adds a mesh near the shore of the usual ground. 0 degrees is at the back, 90 on the right.</summary>
    public static Mesh Edge(this Mesh ground, Mesh thing, float degrees, float yaw = 0f, float scale = 1f)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return ground.Add(thing, new Vector3(sin * EDGE_X, 0f, cos * EDGE_Z), new Vector3(0f, yaw, 0f), scale);
    }

    /// <summary>Places copies of a mesh along the shore.</summary>
    public static Mesh Rim(this Mesh ground, Mesh thing, int count, float start = 0f)
    {
        for (int i = 0; i < count; i++)
            ground.Edge(thing, (i + start) * 360f / count, (i + start) * 360f / count);
        return ground;
    }

    /// <summary>Places copies of a mesh along the edge of the usual ground, outside the plots. All face the same way.</summary>
    public static Mesh Fringe(this Mesh ground, Mesh thing, int count, float start = 0f)
    {
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos((i + start) * MathF.Tau / count);
            Vector2 way = new(sin, cos);
            Vector2 edge = way * usualPieces.Max(piece => FindExit(way, piece));
            ground.Add(thing, new Vector3(edge.X, 0f, edge.Y), default);
        }

        return ground;

        // Returns the distance at which a line from the island's middle leaves the piece; 0 if the line misses it.
        static float FindExit(Vector2 way, Vector3 piece)
        {
            Vector2 middle = new(piece.X, piece.Y);
            float along = Vector2.Dot(way, middle), radius = piece.Z - FRINGE;
            float half = radius * radius - (middle.LengthSquared() - along * along);
            return half < 0f ? 0f : along + MathF.Sqrt(half);
        }
    }

    /// <summary>A thin, round patch on the ground.</summary>
    public static Mesh Patch(float radius, Color color, float height = 0.012f, int segments = 28) =>
        new Mesh().Lathe(segments, (radius, 0f, color), (radius - 0.03f, height, color), (0f, height, color));

    /// <summary>A path of stones from point to point, each given by x and z.</summary>
    public static Mesh Path(Color color, params Vector2[] points)
    {
        const float STEP = 0.42f;
        Mesh path = new();
        int count = 0;
        for (int i = 0; i + 1 < points.Length; i++)
        {
            float length = Vector2.Distance(points[i], points[i + 1]);
            int steps = Math.Max(1, (int)MathF.Round(length / STEP));
            for (int step = 0; step < steps; step++)
            {
                Vector2 at = Vector2.Lerp(points[i], points[i + 1], (float)step / steps);
                float side = count++ % 2 == 0 ? 0.06f : -0.06f;
                path.Add(Patch(0.2f, count % 3 == 0 ? color.Darker(0.08f) : color, 0.03f, 9),
                    new Vector3(at.X + side, 0f, at.Y), new Vector3(0f, count * 40f, 0f));
            }
        }

        return path;
    }

    private static Mesh Slab(float width, float depth, float radius, Color color, float height, float bevel)
    {
        const int STEPS = 12;
        var outline = new Vector2[4 * (STEPS + 1)];
        for (int i = 0; i < outline.Length; i++)
        {
            int corner = i / (STEPS + 1);
            (float sin, float cos) = MathF.SinCos((corner + i % (STEPS + 1) / (float)STEPS) * MathF.PI / 2f);
            Vector2 middle = new((width / 2f - radius) * (corner is 0 or 3 ? 1f : -1f), (depth / 2f - radius) * (corner < 2 ? 1f : -1f));
            outline[i] = middle + new Vector2(cos, sin) * radius;
        }

        return new Mesh().Prism(height, color, outline, bevel: bevel);
    }

    private static Mesh Piece(float radius, Color shore, Color side, Color top) => new Mesh().Lathe(
        44, (radius + 0.42f, -1.3f, shore.Darker()), (radius + 0.34f, SEA_LEVEL, shore.Darker(0.1f)),
            (radius + 0.22f, SEA_LEVEL + 0.1f, shore),
        (radius + 0.02f, SEA_LEVEL + 0.16f, shore), (radius - 0.02f, SEA_LEVEL + 0.2f, side.Darker(0.15f)),
            (radius - 0.05f, -0.1f, side),

        // Only the flat part is at height 0. Where pieces overlap, they therefore have the same light.
        (radius - 0.1f, -0.03f, top), (radius - 0.18f, -0.008f, top), (radius - 0.26f, 0f, top), (radius - 0.3f, 0f, top), (0f, 0f, top));
}
