namespace Kestrane.Engine;

/// <summary>Cuts quads along the edges of masks before they are drawn, so that masks need no draw calls and work at any angle.</summary>
internal sealed class QuadCutter
{
    private const int MAX_CORNERS = 32;

    /// <summary>The edges of all masks of the canvas, four for each mask. They face inwards.</summary>
    private Vector4[] edges = new Vector4[64];
    private int[] outer = new int[16];

    private readonly QuadVertex[] from = new QuadVertex[MAX_CORNERS], to = new QuadVertex[MAX_CORNERS];

    public void SetMasks(ReadOnlySpan<VisibleMask> masks)
    {
        if (outer.Length < masks.Length)
        {
            Array.Resize(ref outer, masks.Length * 2);
            Array.Resize(ref edges, masks.Length * 8);
        }

        for (int i = 0; i < masks.Length; i++)
        {
            ref readonly VisibleMask mask = ref masks[i];
            outer[i] = mask.Outer;
            Vector3 right = new(mask.ToWorld.M11, mask.ToWorld.M12, mask.ToWorld.M13);
            Vector3 up = new(mask.ToWorld.M21, mask.ToWorld.M22, mask.ToWorld.M23);
            Vector3 corner = mask.ToWorld.Translation + right * mask.Min.X + up * mask.Min.Y;
            Vector3 opposite = corner + right * mask.Size.X + up * mask.Size.Y;
            edges[i * 4] = Edge(right, corner);
            edges[i * 4 + 1] = Edge(-right, opposite);
            edges[i * 4 + 2] = Edge(up, corner);
            edges[i * 4 + 3] = Edge(-up, opposite);
        }

        static Vector4 Edge(Vector3 inwards, Vector3 point) => new(inwards, -Vector3.Dot(inwards, point));
    }

    /// <summary>The part of a quad that the mask and those around it leave: no corners, or at least three.</summary>
    public ReadOnlySpan<QuadVertex> Cut(ReadOnlySpan<QuadVertex> quad, int mask)
    {
        QuadVertex[] current = from, next = to;
        quad.CopyTo(current);
        int count = quad.Length;
        for (; mask >= 0 && count > 0; mask = outer[mask])
            for (int i = 0; i < 4 && count > 0; i++)
                if (CutBy(edges[mask * 4 + i], current.AsSpan(0, count), next, ref count))
                    (current, next) = (next, current);

        return current.AsSpan(0, count);
    }

    /// <summary>Cuts a polygon along one edge. False if all of it lies within.</summary>
    private static bool CutBy(Vector4 edge, ReadOnlySpan<QuadVertex> corners, QuadVertex[] result, ref int count)
    {
        bool isWhole = true;
        foreach (ref readonly QuadVertex corner in corners)
            isWhole &= Side(edge, corner) >= 0f;
        if (isWhole)
            return false;

        count = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            ref readonly QuadVertex here = ref corners[i], there = ref corners[(i + 1) % corners.Length];
            float side = Side(edge, here), nextSide = Side(edge, there);
            if (side >= 0f)
                result[count++] = here;
            if (side >= 0f == nextSide >= 0f || count >= MAX_CORNERS - 1)
                continue;

            float share = side / (side - nextSide);
            QuadVertex cut = here;
            cut.Position = Vector3.Lerp(here.Position, there.Position, share);
            cut.TexturePlace = Vector2.Lerp(here.TexturePlace, there.TexturePlace, share);
            result[count++] = cut;
        }

        return true;
    }

    private static float Side(Vector4 edge, in QuadVertex corner) =>
        edge.X * corner.Position.X + edge.Y * corner.Position.Y + edge.Z * corner.Position.Z + edge.W;
}
