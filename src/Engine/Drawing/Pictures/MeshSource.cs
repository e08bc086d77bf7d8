using System.Runtime.InteropServices;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>A picture of a mesh that stands on the ground, in the light of the world and seen a little from above.</summary>
internal sealed class MeshSource(Mesh mesh, float yaw) : PictureSource(SIDE, SIDE)
{
    private const int SIDE = 256;

    /// <summary>Rendered points for each pixel of the picture, in each direction, so that edges are smooth.</summary>
    private const int FINENESS = 4;

    private static readonly Quaternion fromAbove = Turns.FromAngles(new Vector3(-26f, 0f, 0f));
    private static readonly Vector3 toSun = Vector3.Normalize(new Vector3(-0.3f, 0.8f, -0.6f));
    private static readonly Vector3 fromSun = new(0.74f, 0.69f, 0.6f), fromSky = new(0.52f, 0.54f, 0.66f), fromGround = new(0.33f, 0.4f, 0.44f);

    private readonly record struct Corner(Vector3 Place, Vector3 Color);

    public override bool Draw(SKCanvas canvas)
    {
        int side = (int)MathF.Ceiling(SIDE * canvas.TotalMatrix.ScaleX) * FINENESS;
        using SKBitmap bitmap = new(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Premul));
        Span<Color> colors = MemoryMarshal.Cast<byte, Color>(bitmap.GetPixelSpan());
        colors.Clear();
        Corner[] corners = Place(side, out float origin);

        // The depths lie outside of the managed heap, which would keep their 4 MB for long. They start with the ground, so that nothing
        // below it is seen.
        using SKBitmap depthMap = new(bitmap.Info);
        Span<float> depths = MemoryMarshal.Cast<byte, float>(depthMap.GetPixelSpan());
        Vector3 ground = Vector3.Transform(Vector3.UnitZ, fromAbove);
        for (int y = 0; y < side; y++)
            depths.Slice(y * side, side).Fill((origin - y - 0.5f) * ground.Z / ground.Y);

        MeshIndices indices = mesh.Indices;
        for (int i = 0; i < indices.Count; i += 3)
            Fill(colors, depths, side, corners[indices[i]], corners[indices[i + 1]], corners[indices[i + 2]]);

        Draw(canvas, bitmap);
        return true;
    }

    /// <summary>Where the corners are seen, from the upper left on, and how light they are there.</summary>
    /// <param name="origin">The row in which the ground is neither near nor far.</param>
    private Corner[] Place(int side, out float origin)
    {
        Quaternion turn = Turns.FromAngles(new Vector3(0f, yaw, 0f));
        Vector3 up = Vector3.Transform(Vector3.UnitY, fromAbove), min = new(float.MaxValue), max = new(float.MinValue);
        var corners = new Corner[mesh.Vertices.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            MeshVertex vertex = mesh.Vertices[i];
            Vector3 place = Vector3.Transform(Vector3.Transform(vertex.Position, turn), fromAbove);
            Vector3 aboveGround = place - up * MathF.Min(vertex.Position.Y, 0f);
            (min, max) = (Vector3.Min(min, aboveGround), Vector3.Max(max, aboveGround));

            // The light wraps a little around the form, as it does in the world.
            Vector3 normal = Vector3.Transform(vertex.Normal, turn);
            float sunlit = Math.Clamp((Vector3.Dot(normal, toSun) + 0.2f) / 1.2f, 0f, 1f);
            Vector3 light = Vector3.Lerp(fromGround, fromSky, normal.Y / 2f + 0.5f) + fromSun * sunlit;
            corners[i] = new(place, vertex.Color.ToVector3().ToNumerics() * light);
        }

        float scale = side / MathF.Max(max.X - min.X, max.Y - min.Y);
        Vector3 middle = new(side / 2f - (min.X + max.X) / 2f * scale, side / 2f + (min.Y + max.Y) / 2f * scale, 0f);
        for (int i = 0; i < corners.Length; i++)
            corners[i] = corners[i] with { Place = corners[i].Place * new Vector3(scale, -scale, scale) + middle };
        origin = middle.Y;
        return corners;
    }

    private static void Fill(Span<Color> colors, Span<float> depths, int side, in Corner a, in Corner b, in Corner c)
    {
        // Triangles aren't seen from behind.
        float area = Cross(a.Place, b.Place, c.Place.X, c.Place.Y);
        if (area <= 0f)
            return;

        Vector3 min = Vector3.Min(a.Place, Vector3.Min(b.Place, c.Place)), max = Vector3.Max(a.Place, Vector3.Max(b.Place, c.Place));
        for (int y = Math.Max((int)min.Y, 0); y <= Math.Min((int)max.Y, side - 1); y++)
            for (int x = Math.Max((int)min.X, 0); x <= Math.Min((int)max.X, side - 1); x++)
            {
                float ofA = Cross(b.Place, c.Place, x + 0.5f, y + 0.5f) / area;
                float ofB = Cross(c.Place, a.Place, x + 0.5f, y + 0.5f) / area;
                float ofC = 1f - ofA - ofB, depth = a.Place.Z * ofA + b.Place.Z * ofB + c.Place.Z * ofC;
                if (ofA < 0f || ofB < 0f || ofC < 0f || depth >= depths[y * side + x])
                    continue;

                depths[y * side + x] = depth;
                colors[y * side + x] = new Color(a.Color * ofA + b.Color * ofB + c.Color * ofC);
            }
    }

    private static float Cross(Vector3 from, Vector3 to, float x, float y) =>
        (to.X - from.X) * (y - from.Y) - (to.Y - from.Y) * (x - from.X);
}
