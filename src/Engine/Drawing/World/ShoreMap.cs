using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>A map of the water from above that tells how near the next thing is that stands in it. Rings and shallows follow it.</summary>
internal sealed class ShoreMap : IDisposable
{
    private const int SIZE = 512;
    /// <summary>How far the map reaches, as a multiple of the distance to the point at which the camera looks.</summary>
    private const float REACH = 1.3f;
    private const float REACH_STEP = 4f;

    /// <summary>Metres over which the nearness falls from 1 to 0; the water's shader counts on it.</summary>
    private const float FADE = 2f;

    private const int SECTORS = 10;

    /// <summary>From the middle of a disc, where the nearness is 1, to the points of its rim, where it is 0.</summary>
    private static readonly Vector3[] rim =
        [.. Enumerable.Range(0, SECTORS + 1).Select(static i => i * MathF.Tau / SECTORS)
            .Select(static angle => new Vector3(MathF.Cos(angle) * FADE, -1f, MathF.Sin(angle) * FADE))];

    private static readonly BlendState nearest = new()
    {
        ColorBlendFunction = BlendFunction.Max,
        AlphaBlendFunction = BlendFunction.Max,
        ColorSourceBlend = Blend.One,
        AlphaSourceBlend = Blend.One,
        ColorDestinationBlend = Blend.One,
        AlphaDestinationBlend = Blend.One,
    };

    /// <summary>The outermost points stay empty, so that there is no shore beyond the map.</summary>
    private static readonly RasterizerState cut = new() { CullMode = CullMode.None, ScissorTestEnable = true };

    private readonly GraphicsDevice device;
    private readonly SoftwareDriver? software;
    private readonly RenderTarget2D map;
    private readonly Effect effect;
    private readonly EffectParameter place;
    private readonly VertexDeclaration declaration = new(new VertexElement(0, VertexElementFormat.Vector3, VertexElementUsage.Position, 0));
    private readonly DynamicVertexBuffer buffer;

    /// <summary>The corners of triangles that are drawn together: there can be tens of thousands.</summary>
    private readonly Vector3[] corners = new Vector3[3 * 4096];
    private int count, shownOutlines;
    private Vector2 middle;
    private float reach;

    /// <param name="software">Null where there is a graphics card.</param>
    public ShoreMap(GraphicsDevice device, SoftwareDriver? software)
    {
        this.device = device;
        this.software = software;
        map = new(device, SIZE, SIZE, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        buffer = new(device, declaration, corners.Length, BufferUsage.WriteOnly);
        effect = ShaderEffect.Load(device, "shore");
        place = effect.Parameters["ShoreSpace"];
    }

    public Texture2D Texture => map;

    /// <summary>A point of the world is in the map at <c>xz * X + (Y, Z)</c>.</summary>
    public Vector3 Space => new(0.5f / reach, 0.5f - middle.X * 0.5f / reach, 0.5f - middle.Y * 0.5f / reach);

    public void Draw(ReadOnlySpan<VisibleMesh> meshes, float waterLevel, Vector3 focus, float distance)
    {
        float newReach = MathF.Ceiling(REACH * distance / REACH_STEP) * REACH_STEP;
        Vector2 newMiddle = new(MathF.Round(focus.X / 2f) * 2f, MathF.Round(focus.Z / 2f) * 2f);
        bool isOld = newMiddle != middle || newReach != reach;
        int outlines = 0;
        (middle, reach) = (newMiddle, newReach);
        foreach (ref readonly VisibleMesh mesh in meshes)
        {
            ShoreOutline outline = mesh.View.Shore;
            bool isAtWater = MathF.Abs(mesh.Center.Y - waterLevel) < mesh.Radius;
            isOld |= isAtWater ? outline.Cut(mesh.Mesh, mesh.World, waterLevel) : outline.Clear();
            outlines += IsInMap(mesh, outline) ? 1 : 0;
        }

        if (!isOld && outlines == shownOutlines)
            return;

        shownOutlines = outlines;
        Begin();
        foreach (ref readonly VisibleMesh mesh in meshes)
            if (IsInMap(mesh, mesh.View.Shore))
                Add(mesh.View.Shore);
        Paint();
    }

    public void Dispose()
    {
        map.Dispose();
        effect.Dispose();
        buffer.Dispose();
    }

    private bool IsInMap(in VisibleMesh mesh, ShoreOutline outline) =>
        outline.Exists && Vector2.Distance(outline.Middle, middle) < reach * 1.5f + mesh.Radius;

    /// <summary>A band along each side of the form, and a disc around each corner.</summary>
    private void Add(ShoreOutline outline)
    {
        foreach ((Vector2 start, Vector2 end) in outline.Sides)
        {
            Vector2 way = end - start, aside = new Vector2(-way.Y, way.X) * (FADE / way.Length());
            Vector3 from = At(start, 1f), to = At(end, 1f);
            Add(from, to, At(start + aside, 0f));
            Add(to, At(end + aside, 0f), At(start + aside, 0f));
            Add(from, to, At(start - aside, 0f));
            Add(to, At(end - aside, 0f), At(start - aside, 0f));
        }

        foreach (Vector2 corner in outline.Corners)
        {
            Vector3 center = At(corner, 1f), last = center + rim[0];
            for (int i = 1; i <= SECTORS; i++)
            {
                Vector3 next = center + rim[i];
                Add(center, last, next);
                last = next;
            }
        }
    }

    private void Add(Vector3 a, Vector3 b, Vector3 c)
    {
        if (count == corners.Length)
            Paint();

        (corners[count], corners[count + 1], corners[count + 2]) = (a, b, c);
        count += 3;
    }

    private static Vector3 At(Vector2 place, float nearness) => new(place.X, nearness, place.Y);

    private void Begin()
    {
        device.SetRenderTarget(map);
        device.Clear(ClearOptions.Target, default(Xna.Vector4), 1f, 0);
        device.SetVertexBuffer(buffer);
        device.BlendState = nearest;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = cut;
        device.ScissorRectangle = new(1, 1, SIZE - 2, SIZE - 2);
        place.SetValue(new Xna.Vector4(Space.X, Space.Y, Space.Z, 0f));
        effect.CurrentTechnique.Passes[0].Apply();
    }

    /// <summary>Draws the triangles that were gathered since the last call.</summary>
    private void Paint()
    {
        if (count == 0)
            return;

        buffer.SetData(corners, 0, count, SetDataOptions.Discard);
        device.DrawPrimitives(PrimitiveType.TriangleList, 0, count / 3);
        software?.Count(count / 3);
        count = 0;
    }
}
