using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>A 3D shape built in code, with smooth normals on curved surfaces. Build it once and share it; each call adds to the shape.</summary>
public sealed class Mesh
{
    private const int CAPSULE_SEGMENTS = 24, CAPSULE_RINGS = 6, BEVEL_STEPS = 2;

    /// <summary>In metres; a smaller round is made of half as many parts, as there is little to see of it.</summary>
    private const float SMALL_CAPSULE = 0.15f, SMALL_BEVEL = 0.05f;

    /// <summary>Neighbouring parts of an outline that turn by less than about 50 degrees share their normals.</summary>
    private const float SMOOTH_TURN = 0.64f;

    private readonly List<MeshVertex> vertices = [];

    internal ReadOnlySpan<MeshVertex> Vertices => CollectionsMarshal.AsSpan(vertices);
    internal MeshIndices Indices { get; } = new();

    /// <summary>Grows with every addition, so that a cached copy of the mesh can tell when it is out of date.</summary>
    internal int Version { get; private set; }

    /// <summary>The mesh's copy on the graphics card; belongs to the painter.</summary>
    internal MeshBuffers? Buffers { get; set; }

    public int TriangleCount => Indices.Count / 3;
    public Vector3 Min { get; private set; } = new(float.MaxValue);
    public Vector3 Max { get; private set; } = new(float.MinValue);

    /// <summary>Turns an outline about the y axis, from the bottom up.</summary>
    public Mesh Lathe(int segments, params (float Radius, float Height, Color Color)[] outline)
    {
        float length = 0f;
        int ring = 0;
        Vector2 ringNormal = Vector2.Zero;
        for (int i = 0; i + 1 < outline.Length; i++)
        {
            Vector2 normal = NormalOfPart(outline, i);
            if (normal == Vector2.Zero)
            {
                ringNormal = Vector2.Zero;
                continue;
            }

            // Where the surface goes on smoothly, both parts share a ring.
            Vector2 lower = Smooth(normal, NormalOfPart(outline, i - 1));
            if (lower != ringNormal)
                ring = AddRing(segments, outline[i], lower, length);

            length += Vector2.Distance(new(outline[i].Radius, outline[i].Height), new(outline[i + 1].Radius, outline[i + 1].Height));
            ringNormal = Smooth(normal, NormalOfPart(outline, i + 1));
            int next = AddRing(segments, outline[i + 1], ringNormal, length);
            for (int s = 0; s < segments; s++)
                AddQuad(ring + s, next + s, ring + s + 1, next + s + 1);
            ring = next;
        }

        Version++;
        return this;
    }

    /// <summary>Adds flat ground that faces up. The upper edge of a picture on it lies at the far end.</summary>
    public Mesh Sheet(float width, float depth, Color color)
    {
        int first = vertices.Count;
        foreach (Vector2 corner in (ReadOnlySpan<Vector2>)[new(0f, 0f), new(1f, 0f), new(0f, 1f), new(1f, 1f)])
            AddVertex(new((corner.X - 0.5f) * width, 0f, (0.5f - corner.Y) * depth), Vector3.UnitY, color, corner);

        AddQuad(first, first + 1, first + 2, first + 3);
        Version++;
        return this;
    }

    public Mesh Box(Vector3 size, float bevel, Color color)
    {
        Vector3 half = size / 2f;
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)));
        Vector3 core = half - new Vector3(bevel);
        for (int side = 0; side < 6; side++)
            AddSide(side / 2, side % 2 == 0 ? 1f : -1f, half, core, bevel, color);

        Version++;
        return this;
    }

    /// <summary>
    /// Rises from an outline on the ground, given from its middle: x leads right, y forward. Its upper end may be smaller, down
    /// to a point at 0. Flat on every side.
    /// </summary>
    public Mesh Prism(float height, Color color, ReadOnlySpan<Vector2> outline, float top = 1f, float bevel = 0f)
    {
        float reach = 0f;
        foreach (Vector2 corner in outline)
            reach = MathF.Max(reach, corner.Length());

        float inset = bevel / reach;
        (float Scale, float Height)[] rings = [(1f - inset, 0f), (1f, bevel), (top, height - bevel), (top - MathF.Min(inset, top), height)];
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 left = outline[i], right = outline[(i + 1) % outline.Length];
            for (int ring = 0; ring + 1 < rings.Length; ring++)
                AddFacet(Corner(left, ring), Corner(right, ring), Corner(left, ring + 1), Corner(right, ring + 1), color, height / 2f);

            Vector3 floor = new(0f, 0f, 0f), ceiling = new(0f, height, 0f);
            AddFacet(floor, floor, Corner(left, 0), Corner(right, 0), color, height / 2f);
            AddFacet(Corner(left, 3), Corner(right, 3), ceiling, ceiling, color, height / 2f);
        }

        Version++;
        return this;

        Vector3 Corner(Vector2 corner, int ring) => new(corner.X * rings[ring].Scale, rings[ring].Height, corner.Y * rings[ring].Scale);
    }

    /// <summary>Adds an upright capsule; without a straight part it is a ball.</summary>
    public Mesh Capsule(float radius, float straight, Color color)
    {
        List<(float, float, Color)> outline = [];
        int parts = radius < SMALL_CAPSULE ? 2 : 1, rings = CAPSULE_RINGS / parts;
        for (int ring = -rings; ring <= rings; ring++)
        {
            (float sin, float cos) = MathF.SinCos(ring * MathF.PI / 2f / rings);
            float middle = ring < 0 ? -straight / 2f : straight / 2f;
            if (ring == 0 && straight > 0f)
                outline.Add((radius, -straight / 2f, color));
            outline.Add((Math.Abs(ring) == rings ? 0f : cos * radius, sin * radius + middle, color));
        }

        return Lathe(CAPSULE_SEGMENTS / parts, [.. outline]);
    }

    public Mesh Add(Mesh other, Vector3 position, Vector3 angles = default, float scale = 1f)
    {
        // Forms are put together from parts of parts, so most vertices are copied many times.
        int first = vertices.Count, count = other.vertices.Count;
        CollectionsMarshal.SetCount(vertices, first + count);
        ReadOnlySpan<MeshVertex> parts = other.Vertices[..count];
        Span<MeshVertex> copies = CollectionsMarshal.AsSpan(vertices)[first..];
        bool isTurned = angles != default;
        Quaternion rotation = Turns.FromAngles(angles);
        (Vector3 min, Vector3 max) = (Min, Max);
        for (int i = 0; i < count; i++)
        {
            MeshVertex vertex = parts[i];
            Vector3 place = vertex.Position * scale;
            if (isTurned)
                vertex = vertex with { Normal = Vector3.Transform(vertex.Normal, rotation) };
            place = (isTurned ? Vector3.Transform(place, rotation) : place) + position;
            copies[i] = vertex with { Position = place };
            min = Vector3.Min(min, place);
            max = Vector3.Max(max, place);
        }

        (Min, Max) = (min, max);
        Indices.Add(other.Indices, first, vertices.Count);
        Version++;
        return this;
    }

    public Mesh Dyed(Func<Color, Color> dye)
    {
        var dyed = new Mesh { Min = Min, Max = Max, Version = 1 };
        for (int i = 0; i < Indices.Count; i++)
            dyed.Indices.Add(Indices[i]);

        // Most neighbouring vertices have the same colour, so the last result is reused.
        (Color old, Color dye) last = (default, dye(default));
        foreach (MeshVertex vertex in vertices)
        {
            if (vertex.Color != last.old)
                last = (vertex.Color, dye(vertex.Color));
            dyed.vertices.Add(vertex with { Color = last.dye });
        }

        return dyed;
    }

    /// <summary>Frees unused capacity; call it when the mesh is complete.</summary>
    internal void Trim()
    {
        vertices.TrimExcess();
        Indices.Trim();
    }

    private int AddRing(int segments, (float Radius, float Height, Color Color) point, Vector2 normal, float length)
    {
        for (int s = 0; s <= segments; s++)
        {
            (float sin, float cos) = MathF.SinCos(s * MathF.Tau / segments);
            AddVertex(
                new(point.Radius * cos, point.Height, point.Radius * sin), new(normal.X * cos, normal.Y, normal.X * sin),
                point.Color, new((float)s / segments, length));
        }

        return vertices.Count - segments - 1;
    }

    private static Vector2 NormalOfPart((float Radius, float Height, Color Color)[] outline, int part)
    {
        if (part < 0 || part + 1 >= outline.Length)
            return Vector2.Zero;

        float x = outline[part + 1].Height - outline[part].Height, y = outline[part].Radius - outline[part + 1].Radius;
        return x * x + y * y < 1e-12f ? Vector2.Zero : Vector2.Normalize(new(x, y));
    }

    private static Vector2 Smooth(Vector2 normal, Vector2 neighbour) =>
        Vector2.Dot(normal, neighbour) > SMOOTH_TURN ? Vector2.Normalize(normal + neighbour) : normal;

    /// <summary>Adds one side of a box with its half of the round edges.</summary>
    private void AddSide(int axis, float direction, Vector3 half, Vector3 core, float bevel, Color color)
    {
        int steps = bevel <= 0f ? 0 : bevel < SMALL_BEVEL ? BEVEL_STEPS / 2 : BEVEL_STEPS, lines = (steps + 1) * 2;
        int across = (axis + 1) % 3, up = (axis + 2) % 3, first = vertices.Count;
        for (int row = 0; row < lines; row++)
            for (int column = 0; column < lines; column++)
            {
                Vector3 point = default;
                point[axis] = half[axis] * direction;
                point[across] = Line(column, steps, core[across], bevel);
                point[up] = Line(row, steps, core[up], bevel);

                Vector3 inner = Vector3.Clamp(point, -core, core);
                Vector3 normal = default;
                normal[axis] = direction;
                if (bevel > 0f)
                    normal = Vector3.Normalize(point - inner);

                Vector2 texture = new(point[across] / half[across] / 2f + 0.5f, 0.5f - point[up] / half[up] / 2f);
                AddVertex(inner + normal * bevel, normal, color, texture);
            }

        for (int row = 0; row + 1 < lines; row++)
            for (int column = 0; column + 1 < lines; column++)
            {
                int corner = first + row * lines + column;
                AddQuad(corner, corner + 1, corner + lines, corner + lines + 1);
            }
    }

    /// <summary>Where the lines of a side run: close together at the ends, so that the edge is round.</summary>
    private static float Line(int index, int steps, float core, float bevel)
    {
        bool isLow = index <= steps;
        int step = isLow ? steps - index : index - steps - 1;
        float distance = core + bevel * MathF.Tan(MathF.PI / 4f * step / Math.Max(steps, 1));
        return isLow ? -distance : distance;
    }

    /// <summary>A flat piece of a prism, seen from outside; with two corners in one place it is a triangle.</summary>
    private void AddFacet(Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, float middle)
    {
        Vector3 normal = Vector3.Cross(d - a, c - b);
        if (normal.LengthSquared() < 1e-12f)
            return;

        Vector3 outwards = (a + b + c + d) / 4f - new Vector3(0f, middle, 0f);
        normal = Vector3.Normalize(Vector3.Dot(normal, outwards) < 0f ? -normal : normal);
        int first = vertices.Count;
        foreach (Vector3 corner in (ReadOnlySpan<Vector3>)[a, b, c, d])
            AddVertex(corner, normal, color, Vector2.Zero);

        AddQuad(first, first + 1, first + 2, first + 3);
    }

    private void AddVertex(Vector3 position, Vector3 normal, Color color, Vector2 textureCoordinate)
    {
        vertices.Add(new(position, normal, color, textureCoordinate));
        Min = Vector3.Min(Min, position);
        Max = Vector3.Max(Max, position);
    }

    private void AddQuad(int a, int b, int c, int d)
    {
        AddTriangle(a, b, c);
        AddTriangle(b, d, c);
    }

    /// <summary>Clockwise as seen from outside, whichever way the corners are given.</summary>
    private void AddTriangle(int a, int b, int c)
    {
        Vector3 origin = vertices[a].Position;
        Vector3 face = Vector3.Cross(vertices[b].Position - origin, vertices[c].Position - origin);
        if (face.LengthSquared() < 1e-14f)
            return;

        bool isTurned = Vector3.Dot(face, vertices[a].Normal + vertices[b].Normal + vertices[c].Normal) < 0f;
        Indices.Add(a);
        Indices.Add(isTurned ? c : b);
        Indices.Add(isTurned ? b : c);
    }
}
