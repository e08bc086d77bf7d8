using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>Paints what stands in the world: solid things from front to back, then water and sky, then what is seen through.</summary>
internal sealed class WorldPainter : IDisposable
{
    /// <summary>The distance in metres of the point around which shadows and shores are drawn, if the camera doesn't look at the ground.</summary>
    private const float FOCUS_DISTANCE = 15f;
    private const float MAX_FOCUS_DISTANCE = 60f;

    /// <summary>The period in seconds after which waves and clouds, at the speeds in their shaders, are back at their start.</summary>
    private const float DRIFT_SECONDS = 5000f;

    /// <summary>Sorts by layer (solid meshes, water and sky, transparent ones), and within a layer from front to back.</summary>
    private static readonly Comparison<VisibleMesh> frontToBack = static (one, other) =>
        one.Layer != other.Layer ? one.Layer - other.Layer : one.Distance.CompareTo(other.Distance);

    private static readonly SamplerState tiled = new()
    {
        Filter = TextureFilter.LinearMipPoint,
        AddressU = TextureAddressMode.Wrap,
        AddressV = TextureAddressMode.Wrap,
    };

    private readonly GameHost host;
    private readonly GraphicsDevice device;
    private readonly SurfaceTextures surfaces;
    private readonly HeldMeshes held;

    /// <summary>Null where the graphics card is too old for it. Then nothing throws a shadow.</summary>
    private readonly ShadowMap? shadows;
    private readonly ShoreMap shores;
    private readonly Texture2D ripples;
    private readonly SoftwareDriver? software;
    private readonly WorldShader solid, textured, water, sky;

    private VisibleMesh[] meshes = new VisibleMesh[256];
    private int solidCount, count;

    /// <param name="software">Null where there is a graphics card.</param>
    public WorldPainter(GameHost host, GraphicsDevice device, SurfaceTextures surfaces, CoverPass cover, SoftwareDriver? software)
    {
        this.host = host;
        this.device = device;
        this.surfaces = surfaces;
        this.software = software;
        held = new(host, device);
        try
        {
            shadows = new(device, cover, software);
        }
        catch (NotSupportedException missing)
        {
            host.Note($"There are no shadows: {missing.Message}");
        }

        shores = new(device, software);
        ripples = Ripples.Create(device);
        solid = new(device, "solid");
        textured = new(device, "solid", "TEXTURED");
        water = new(device, "ground/water");
        sky = new(device, "ground/sky");

        // Making a texture binds it without the device's knowledge, which would draw the next picture with it.
        device.Textures[0] = null;
    }

    public bool HasShadows { get; private set; }

    /// <summary>Draws the shadow and shore maps. Call it before <see cref="Draw(in WorldView)"/>, as it changes the render target.</summary>
    /// <param name="keepsShadows">Reuses the shadow map of the last frame.</param>
    public void Prepare(Camera camera, bool keepsShadows, out WorldView view)
    {
        view = CreateView(camera);
        Gather(view);
        if (count == 0)
            return;

        float waterLevel = FindWaterLevel(out bool hasWater);
        view.Focus = FindFocus(view, waterLevel);
        Vector3 focus = view.Eye + view.Ahead * view.Focus;
        ReadOnlySpan<VisibleMesh> solids = meshes.AsSpan(0, solidCount);
        if (!keepsShadows)
            shadows?.Draw(solids, view, focus);
        HasShadows = true;
        view.ShadowSpace = shadows?.Space ?? default;
        if (hasWater)
            shores.Draw(solids, waterLevel, focus, view.Focus);
        software?.Paint();
    }

    public void Draw(in WorldView view)
    {
        if (count == 0)
            return;

        foreach (WorldShader shader in (ReadOnlySpan<WorldShader>)[solid, textured, water, sky])
        {
            shader.SetView(view);
            shader.SetTextures(shadows?.Texture ?? ripples, shores.Texture, shores.Space, ripples);
        }

        device.BlendState = BlendState.Opaque;
        device.DepthStencilState = DepthStencilState.Default;
        device.RasterizerState = RasterizerState.CullCounterClockwise;
        for (int slot = 0; slot < 3; slot++)
            device.SamplerStates[slot] = slot == 0 ? SamplerState.LinearClamp : tiled;
        device.SamplerStates[1] = SamplerState.LinearClamp;

        int clear = 0;
        for (; clear < count && !meshes[clear].IsClear; clear++)
            Draw(meshes[clear], view);

        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.DepthRead;
        for (int i = count - 1; i >= clear; i--)
            Draw(meshes[i], view);
    }

    public void Dispose()
    {
        foreach (IDisposable? part in (ReadOnlySpan<IDisposable?>)[held, shadows, shores, ripples, solid, textured, water, sky])
            part?.Dispose();
    }

    private WorldView CreateView(Camera camera)
    {
        Light? sun = host.FindNearest<Light>(camera.Transform.Position);
        Matrix4x4 view = camera.View;
        Vector3 direction = sun is null ? new Vector3(0.45f, -0.8f, 0.4f) : Vector3.Transform(Vector3.UnitZ, sun.Transform.Rotation);
        return new WorldView
        {
            ViewProjection = view * camera.Projection,
            Eye = camera.Transform.Position,
            Ahead = Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation),
            SunDirection = Vector3.Normalize(direction),
            SunColor = sun?.Color ?? new Color(255, 236, 200),
            FillColor = sun?.Fill ?? new Color(180, 184, 226),
            Background = camera.Background,
            Time = (float)(host.Clock.GameTime % DRIFT_SECONDS),
        };
    }

    private void Gather(in WorldView view)
    {
        List<MeshView> views = host.ActiveComponents<MeshView>();
        if (meshes.Length < views.Count)
            Array.Resize(ref meshes, views.Count * 2);

        int before = count;
        count = 0;
        held.BeginView();
        foreach (MeshView meshView in views)
        {
            if (meshView.Mesh is not { } mesh || mesh.TriangleCount == 0 || meshView.Material.Color.A == 0)
                continue;

            held.Use(mesh);
            ref VisibleMesh visible = ref meshes[count++];
            visible.View = meshView;
            visible.Mesh = mesh;
            visible.Material = meshView.Material;
            visible.World = meshView.Transform.WorldMatrix;
            Vector3 scale = Vector3.Abs(meshView.Transform.WorldScale);
            visible.Center = Vector3.Transform((mesh.Min + mesh.Max) / 2f, visible.World);
            visible.Radius = (mesh.Max - mesh.Min).Length() / 2f * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
            visible.Distance = Vector3.Distance(visible.Center, view.Eye);
        }

        // Leftover entries of a larger frame would keep their scenes from being collected.
        if (count < before)
            Array.Clear(meshes, count, before - count);

        meshes.AsSpan(0, count).Sort(frontToBack);
        solidCount = 0;
        while (solidCount < count && meshes[solidCount].IsSolid)
            solidCount++;
    }

    private float FindWaterLevel(out bool hasWater)
    {
        int first = solidCount;
        while (first < count && meshes[first].Material.Surface != Surface.Water)
            first++;

        hasWater = first < count;
        return hasWater ? meshes[first].World.Translation.Y : 0f;
    }

    private static float FindFocus(in WorldView view, float ground) => view.Ahead.Y < -0.1f
        ? Math.Clamp((ground - view.Eye.Y) / view.Ahead.Y, FOCUS_DISTANCE / 2f, MAX_FOCUS_DISTANCE)
        : FOCUS_DISTANCE;

    private void Draw(in VisibleMesh mesh, in WorldView view)
    {
        if (!IsSeen(mesh, view.ViewProjection))
            return;

        Texture2D? picture = mesh.Material.Texture is { IsMissing: false } texture ? surfaces.Get(texture) : null;
        WorldShader shader = mesh.Material.Surface switch
        {
            Surface.Water => water,
            Surface.Sky => sky,
            _ => picture is null ? solid : textured,
        };

        // The camera is inside the sky's mesh.
        device.RasterizerState = shader == sky ? RasterizerState.CullClockwise : RasterizerState.CullCounterClockwise;
        shader.SetMaterial(mesh.Material, view.Background, picture);
        shader.Draw(device, mesh.World, mesh.Mesh.Buffers!);
        software?.Count(mesh.Mesh.TriangleCount);
    }

    private static bool IsSeen(in VisibleMesh mesh, in Matrix4x4 m)
    {
        Vector4 center = new(mesh.Center, 1f);
        return IsInside(m.M14 + m.M11, m.M24 + m.M21, m.M34 + m.M31, m.M44 + m.M41, center, mesh.Radius)
            && IsInside(m.M14 - m.M11, m.M24 - m.M21, m.M34 - m.M31, m.M44 - m.M41, center, mesh.Radius)
            && IsInside(m.M14 + m.M12, m.M24 + m.M22, m.M34 + m.M32, m.M44 + m.M42, center, mesh.Radius)
            && IsInside(m.M14 - m.M12, m.M24 - m.M22, m.M34 - m.M32, m.M44 - m.M42, center, mesh.Radius)
            && IsInside(m.M13, m.M23, m.M33, m.M43, center, mesh.Radius);

        static bool IsInside(float x, float y, float z, float w, Vector4 center, float radius) =>
            Vector4.Dot(new(x, y, z, w), center) > -radius * new Vector3(x, y, z).Length();
    }
}
