using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>
/// What the sun sees, softened: each point holds the mean depth and mean squared depth of its surroundings, so one look-up
/// gives a shadow with soft edges.
/// </summary>
internal sealed class ShadowMap : IDisposable
{
    private const int SHARP_SIZE = 1024;
    private const int SOFT_SIZE = 512;

    /// <summary>
    /// How far shadows reach, as a multiple of the distance to the point at which the camera looks. The shorter the reach, the sharper the
    /// shadows.
    /// </summary>
    private const float MAX_REACH = 1.05f;
    private const float DEPTH = 4f;

    /// <summary>Points of the softened map that stay free of shadows, so that what lies beyond it has none. Softening takes half of them.</summary>
    private const int EDGE = 4;

    private static readonly RasterizerState cut = new() { CullMode = CullMode.CullCounterClockwiseFace, ScissorTestEnable = true };

    private readonly GraphicsDevice device;
    private readonly CoverPass cover;
    private readonly SoftwareDriver? software;
    private readonly RenderTarget2D sharp, half, soft;
    private readonly Xna.Rectangle withoutEdge;
    private readonly WorldShader depth;
    private readonly Effect blur;
    private readonly EffectParameter blurSource, blurStep;

    private Matrix4x4 toSun;
    private Vector2 middle;
    private float reach;

    /// <param name="software">Null where there is a graphics card.</param>
    public ShadowMap(GraphicsDevice device, CoverPass cover, SoftwareDriver? software)
    {
        this.device = device;
        this.cover = cover;
        this.software = software;

        // Without such textures, this fails before a target can. The finalizer of a target that has failed waits for the next frame, and the
        // end of the program for the finalizer.
        new Texture2D(device, 1, 1, false, SurfaceFormat.Vector2).Dispose();

        // Once softened, shadows from a fine map look the same. Only a graphics card has the time, and 7 MB, for it.
        int size = software is null ? SHARP_SIZE : SOFT_SIZE, edge = EDGE * size / SOFT_SIZE;
        withoutEdge = new(edge, edge, size - 2 * edge, size - 2 * edge);
        sharp = new(device, size, size, false, SurfaceFormat.Vector2, DepthFormat.Depth16, 0, RenderTargetUsage.PreserveContents);
        half = new(device, SOFT_SIZE, SOFT_SIZE, false, SurfaceFormat.Vector2, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        soft = new(device, SOFT_SIZE, SOFT_SIZE, false, SurfaceFormat.Vector2, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        depth = new(device, "depth");
        blur = ShaderEffect.Load(device, "cover/blur");
        blurSource = blur.Parameters["Source"];
        blurStep = blur.Parameters["Step"];
    }

    public Texture2D Texture => soft;

    /// <summary>From the world into the map; z is the depth.</summary>
    public Matrix4x4 Space { get; private set; }

    /// <summary>Draws the map for what is near a point, seen along the sun's light.</summary>
    public void Draw(ReadOnlySpan<VisibleMesh> meshes, in WorldView view, Vector3 focus)
    {
        Aim(meshes, view.SunDirection, focus, view.Focus);

        device.SetRenderTarget(sharp);
        device.Clear(ClearOptions.Target | ClearOptions.DepthBuffer, new Xna.Vector4(1f), 1f, 0);
        device.BlendState = BlendState.Opaque;
        device.DepthStencilState = DepthStencilState.Default;
        device.RasterizerState = cut;
        device.ScissorRectangle = withoutEdge;

        WorldView fromSun = view;
        fromSun.ViewProjection = toSun * Matrix4x4.CreateOrthographicLeftHanded(reach * 2f, reach * 2f, 0f, DEPTH * view.Focus);
        depth.SetView(fromSun);
        foreach (ref readonly VisibleMesh mesh in meshes)
            if (IsInMap(mesh))
            {
                depth.Draw(device, mesh.World, mesh.Mesh.Buffers!);
                software?.Count(mesh.Mesh.TriangleCount);
            }

        Soften(sharp, half, new(1.4f / SOFT_SIZE, 0f));
        Soften(half, soft, new(0f, 1.4f / SOFT_SIZE));
        Space = fromSun.ViewProjection * Matrix4x4.CreateScale(0.5f, -0.5f, 1f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0f);
    }

    public void Dispose()
    {
        sharp.Dispose();
        half.Dispose();
        soft.Dispose();
        depth.Dispose();
        blur.Dispose();
    }

    /// <summary>Lays the map over all that is near. It moves in whole points, or the edges of the shadows would crawl.</summary>
    private void Aim(ReadOnlySpan<VisibleMesh> meshes, Vector3 direction, Vector3 focus, float distance)
    {
        float maxReach = MathF.Ceiling(MAX_REACH * distance);
        Vector3 up = MathF.Abs(direction.Y) > 0.99f ? Vector3.UnitZ : Vector3.UnitY;
        toSun = Matrix4x4.CreateLookToLeftHanded(focus - direction * (DEPTH * distance / 2f), direction, up);

        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly VisibleMesh mesh in meshes)
        {
            Vector3 center = Vector3.Transform(mesh.Center, toSun);
            if (MathF.Max(MathF.Abs(center.X), MathF.Abs(center.Y)) > maxReach + mesh.Radius)
                continue;

            min = Vector2.Min(min, new Vector2(center.X, center.Y) - new Vector2(mesh.Radius));
            max = Vector2.Max(max, new Vector2(center.X, center.Y) + new Vector2(mesh.Radius));
        }

        min = Vector2.Max(min, new(-maxReach));
        max = Vector2.Min(max, new(maxReach));
        Vector2 size = Vector2.Max(Vector2.One, max - min);
        reach = MathF.Min(maxReach, MathF.Ceiling(MathF.Max(size.X, size.Y) / 2f));

        float point = reach * 2f / SOFT_SIZE;
        middle = (min + max) / 2f;
        Vector3 origin = Vector3.Transform(Vector3.Zero, toSun);
        middle.X = MathF.Round((middle.X - origin.X) / point) * point + origin.X;
        middle.Y = MathF.Round((middle.Y - origin.Y) / point) * point + origin.Y;
        toSun *= Matrix4x4.CreateTranslation(-middle.X, -middle.Y, 0f);
    }

    private bool IsInMap(in VisibleMesh mesh)
    {
        Vector3 center = Vector3.Transform(mesh.Center, toSun);
        return MathF.Abs(center.X) - mesh.Radius < reach && MathF.Abs(center.Y) - mesh.Radius < reach;
    }

    private void Soften(Texture2D from, RenderTarget2D to, Vector2 step)
    {
        device.SetRenderTarget(to);
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = RasterizerState.CullNone;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        blurSource.SetValue(from);
        blurStep.SetValue(new Xna.Vector4(step.X, step.Y, 0f, 0f));
        cover.Draw(device, blur.CurrentTechnique.Passes[0]);
    }
}
