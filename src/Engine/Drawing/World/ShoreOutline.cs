namespace Kestrane.Engine;

/// <summary>The line in which a mesh cuts the water's surface, seen from above. Water that it encloses stays water.</summary>
internal sealed class ShoreOutline
{
    /// <summary>In metres; corners closer than this are merged.</summary>
    private const float STEP = 0.05f;

    /// <summary>
    /// The outline of a floating object is cut anew only after it has moved or turned by this much, because boats move in every frame.
    /// </summary>
    private const float MOVE = 0.05f, TURN = 0.02f;

    private readonly HashSet<(Vector2 Start, Vector2 End)> sides = [];
    private readonly HashSet<Vector2> corners = [];
    private Mesh? mesh;
    private int version;
    private Matrix4x4 place;
    private float level;

    /// <summary>False if the mesh doesn't touch the water.</summary>
    public bool Exists => corners.Count > 0;
    public Vector2 Middle { get; private set; }
    public HashSet<(Vector2 Start, Vector2 End)> Sides => sides;
    public HashSet<Vector2> Corners => corners;

    /// <summary>True if the outline has changed.</summary>
    public bool Cut(Mesh form, in Matrix4x4 world, float waterLevel)
    {
        if (mesh == form && version == form.Version && level == waterLevel && LooksAlike(place, world))
            return false;

        (mesh, version, level, place) = (form, form.Version, waterLevel, world);
        bool existed = Exists;
        sides.Clear();
        corners.Clear();
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        ReadOnlySpan<MeshVertex> vertices = form.Vertices;
        MeshIndices indices = form.Indices;
        for (int i = 0; i < indices.Count; i += 3)
        {
            Vector3 a = vertices[indices[i]].Position, b = vertices[indices[i + 1]].Position, c = vertices[indices[i + 2]].Position;
            float heightA = Height(a, world), heightB = Height(b, world), heightC = Height(c, world);
            if (heightA < 0f == heightB < 0f && heightB < 0f == heightC < 0f)
                continue;

            // One corner of the triangle is alone on its side of the water; the two edges that lead to it are cut.
            (Vector2 start, Vector2 end) = heightA < 0f == heightB < 0f
                ? (Between(c, heightC, a, heightA), Between(c, heightC, b, heightB))
                : heightB < 0f == heightC < 0f
                    ? (Between(a, heightA, b, heightB), Between(a, heightA, c, heightC))
                    : (Between(b, heightB, a, heightA), Between(b, heightB, c, heightC));
            corners.Add(start);
            corners.Add(end);
            if (start != end)
                sides.Add(start.X < end.X || (start.X == end.X && start.Y < end.Y) ? (start, end) : (end, start));
            min = Vector2.Min(min, Vector2.Min(start, end));
            max = Vector2.Max(max, Vector2.Max(start, end));
        }

        if (Exists)
            Middle = (min + max) / 2f;
        return existed || Exists;
    }

    /// <summary>Clears the outline of a mesh that is nowhere near the water. True if there was one.</summary>
    public bool Clear()
    {
        bool existed = Exists;
        sides.Clear();
        corners.Clear();
        mesh = null;
        return existed;
    }

    private static bool LooksAlike(in Matrix4x4 one, in Matrix4x4 other) =>
        Vector3.DistanceSquared(one.Translation, other.Translation) < MOVE * MOVE
        && Vector3.DistanceSquared(new(one.M11, one.M12, one.M13), new(other.M11, other.M12, other.M13)) < TURN * TURN
        && Vector3.DistanceSquared(new(one.M21, one.M22, one.M23), new(other.M21, other.M22, other.M23)) < TURN * TURN;

    private Vector2 Between(Vector3 from, float height, Vector3 to, float otherHeight)
    {
        Vector3 cut = Vector3.Transform(Vector3.Lerp(from, to, height / (height - otherHeight)), place);
        return new(MathF.Round(cut.X / STEP) * STEP, MathF.Round(cut.Z / STEP) * STEP);
    }

    private float Height(Vector3 point, in Matrix4x4 world) =>
        point.X * world.M12 + point.Y * world.M22 + point.Z * world.M32 + world.M42 - level;
}
