namespace Kestrane.Engine;

/// <summary>Where a form stands in the water, seen from above: how far it reaches in each direction.</summary>
internal sealed class ShoreOutline
{
    public const int DIRECTIONS = 40;

    private readonly float[] reach = new float[DIRECTIONS];
    private Mesh? mesh;
    private int version;
    private Matrix4x4 place;
    private float level;

    /// <summary>False if it doesn't touch the water.</summary>
    public bool Exists { get; private set; }
    public Vector2 Middle { get; private set; }
    public ReadOnlySpan<float> Reach => reach;

    /// <summary>True if it has changed.</summary>
    public bool Cut(Mesh form, in Matrix4x4 world, float waterLevel)
    {
        if (mesh == form && version == form.Version && level == waterLevel && place == world)
            return false;

        (mesh, version, level, place) = (form, form.Version, waterLevel, world);
        bool existed = Exists;
        Vector2 sum = default;
        int count = 0;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (Vector2 point in new Cuts(form, world, waterLevel))
        {
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
            sum += point;
            count++;
        }

        Exists = count > 2;
        if (!Exists)
            return existed;

        Middle = (min + max) / 2f;
        Array.Clear(reach);
        foreach (Vector2 point in new Cuts(form, world, waterLevel))
        {
            Vector2 way = point - Middle;
            int direction = (int)MathF.Round(MathF.Atan2(way.Y, way.X) / MathF.Tau * DIRECTIONS + DIRECTIONS) % DIRECTIONS;
            reach[direction] = MathF.Max(reach[direction], way.Length());
        }

        FillGaps();
        return true;
    }

    /// <summary>For a form that is nowhere near the water. True if it was.</summary>
    public bool Clear()
    {
        bool existed = Exists;
        Exists = false;
        mesh = null;
        return existed;
    }

    /// <summary>A coarse form has no corner in some directions; there it runs straight from one neighbour to the next.</summary>
    private void FillGaps()
    {
        int start = Array.FindIndex(reach, length => length > 0f);
        int last = start;
        for (int step = 1; step <= DIRECTIONS; step++)
        {
            int here = (start + step) % DIRECTIONS;
            if (reach[here] <= 0f)
                continue;

            int gap = (here - last + DIRECTIONS - 1) % DIRECTIONS + 1;
            for (int i = 1; i < gap; i++)
                reach[(last + i) % DIRECTIONS] = Between(reach[last], reach[here], i, gap);
            last = here;
        }
    }

    /// <summary>On the straight line between two corners. Were the reach mixed evenly, long sides would bulge.</summary>
    private static float Between(float start, float end, int step, int gap)
    {
        const float ANGLE = MathF.Tau / DIRECTIONS;
        if (gap >= DIRECTIONS / 2)
            return float.Lerp(start, end, (float)step / gap);

        return start * end * MathF.Sin(gap * ANGLE) / (start * MathF.Sin(step * ANGLE) + end * MathF.Sin((gap - step) * ANGLE));
    }

    /// <summary>The points in which the edges of a form go through the water.</summary>
    private ref struct Cuts(Mesh mesh, in Matrix4x4 world, float level)
    {
        private readonly ReadOnlySpan<MeshVertex> vertices = mesh.Vertices;
        private readonly ReadOnlySpan<int> indices = mesh.Indices;
        private readonly Matrix4x4 world = world;
        private int next;

        public Vector2 Current { get; private set; }

        public readonly Cuts GetEnumerator() => this;

        public bool MoveNext()
        {
            while (next < indices.Length)
            {
                int corner = next++;
                int other = corner % 3 == 2 ? corner - 2 : corner + 1;
                Vector3 a = vertices[indices[corner]].Position, b = vertices[indices[other]].Position;
                float heightA = Height(a), heightB = Height(b);
                if (heightA < 0f == heightB < 0f)
                    continue;

                Vector3 cut = Vector3.Transform(Vector3.Lerp(a, b, heightA / (heightA - heightB)), world);
                Current = new(cut.X, cut.Z);
                return true;
            }

            return false;
        }

        private readonly float Height(Vector3 point) =>
            point.X * world.M12 + point.Y * world.M22 + point.Z * world.M32 + world.M42 - level;
    }
}
