using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>Draws a whole frame: what each camera sees, and the canvases over it.</summary>
internal sealed class FramePainter : IDisposable
{
    private const int FRAMES_UNTIL_SIZE_IS_KEPT = 12;

    private static readonly Color sky = new(124, 203, 255);
    private static readonly string[] softwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "GDI Generic"];

    private readonly GameHost host;
    private readonly GraphicsDevice device;
    private readonly TileAtlas atlas;
    private readonly PictureTiles pictures;
    private readonly SurfaceTextures surfaces;
    private readonly QuadBatch quads;
    private readonly CanvasPainter canvases;
    private readonly CoverPass cover;
    private readonly FineTarget fineTarget;

    /// <summary>Null once the first scene has been drawn.</summary>
    private Splash? splash;

    /// <summary>Null where there is a graphics card. Without one, costly effects are reduced.</summary>
    private readonly SoftwareDriver? software;
    private WorldPainter? world;
    private int frame;
    private int framesSinceResize = FRAMES_UNTIL_SIZE_IS_KEPT;

    /// <summary>For each canvas over the window and for each camera: its range in the list of runs.</summary>
    private readonly List<(Matrix4x4 ToWindow, int FirstRun, int EndRun)> windowRuns = [];
    private readonly List<(int FirstRun, int FrontRun, int EndRun)> cameraRuns = [];

    public FramePainter(GameHost host, GraphicsDevice device, Splash splash)
    {
        this.splash = splash;
        this.host = host;
        this.device = device;
        atlas = new TileAtlas(host, device);
        pictures = new PictureTiles(atlas);
        surfaces = new SurfaceTextures(host, device);
        quads = new QuadBatch(device);
        canvases = new CanvasPainter(quads, pictures, atlas);
        cover = new CoverPass(device);
        fineTarget = new FineTarget(device, cover);
        software = softwareRenderers.Any(device.Adapter.Description.Contains) ? new SoftwareDriver() : null;
    }

    private Vector2 Window => host.App.WindowSize;

    /// <summary>There is nothing to be seen yet.</summary>
    private bool IsEmpty => host.ActiveComponents<Camera>().Count == 0 && host.Canvases.Gather().IsEmpty;

    /// <summary>The window's size has changed. While it keeps changing, the picture is only stretched.</summary>
    public void Resize() => framesSinceResize = 0;

    public void Draw() => Draw(isFine: software is null);

    private void Draw(bool isFine)
    {
        frame++;
        pictures.IsHolding = ++framesSinceResize < FRAMES_UNTIL_SIZE_IS_KEPT;
        pictures.LongestSide = MathF.Max(Window.X, Window.Y);
        if (splash is not null && frame <= Splash.QUICK_FRAMES && IsEmpty)
        {
            Show(splash);
            return;
        }

        atlas.Update();
        surfaces.Update();

        // The first scene is still loading, so creating the painter now delays nothing.
        if (frame > Splash.QUICK_FRAMES)
            world ??= new WorldPainter(host, device, surfaces, cover, software);

        List<Camera> cameras = host.ActiveComponents<Camera>();
        int lowest = 0;
        while (lowest < cameras.Count && cameras[lowest].IsCovered)
            lowest++;
        Gather(cameras, lowest);
        if (splash is not null && ShowSplash(splash))
            return;

        quads.Upload();
        RenderTarget2D? target = isFine && lowest < cameras.Count ? fineTarget.Get(Window) : null;
        device.SetRenderTarget(target);
        device.Clear(sky);
        for (int i = lowest; i < cameras.Count; i++)
            Draw(cameras[i], cameraRuns[i], target, isFirst: i == lowest, isAlone: lowest == cameras.Count - 1);

        device.SetRenderTarget(null);
        device.Viewport = new Viewport(0, 0, (int)Window.X, (int)Window.Y);
        if (target is not null)
            fineTarget.Show();

        device.DepthStencilState = DepthStencilState.None;
        Matrix4x4 fromPixels = Matrix4x4.CreateScale(2f / Window.X, -2f / Window.Y, 1f) * Matrix4x4.CreateTranslation(-1f, 1f, 0f);
        foreach ((Matrix4x4 toWindow, int first, int end) in windowRuns)
            quads.Draw(first, end, toWindow * fromPixels);
    }

    /// <summary>Draws a frame after waiting for all pictures and letters that are still being painted.</summary>
    public void DrawComplete()
    {
        Draw(isFine: true);
        SpinWait pause = default;
        while (atlas.IsBusy || surfaces.IsBusy)
        {
            while (!atlas.HasNews && !surfaces.HasNews)
                pause.SpinOnce();
            Draw(isFine: true);
        }
    }

    public void Dispose()
    {
        splash?.Dispose();
        world?.Dispose();
        fineTarget.Dispose();
        cover.Dispose();
        quads.Dispose();
        surfaces.Dispose();
        atlas.Dispose();
    }

    /// <summary>Turns all canvases and particles into quads, those of the cameras first.</summary>
    private void Gather(List<Camera> cameras, int lowest)
    {
        quads.Clear();
        windowRuns.Clear();
        cameraRuns.Clear();
        ReadOnlySpan<VisibleCanvas> visible = host.Canvases.Gather();
        List<Particles> particles = host.ActiveComponents<Particles>();
        for (int i = 0; i < cameras.Count; i++)
        {
            int first = StartRun();
            if (i >= lowest)
                PaintWorld(visible, particles, cameras[i]);
            int front = quads.RunCount;
            if (i >= lowest)
                PaintFront(visible);
            cameraRuns.Add((first, front, quads.RunCount));
        }

        foreach (VisibleCanvas canvas in visible)
            if (!canvas.IsInWorld)
            {
                int first = StartRun();
                canvases.Paint(canvas);
                windowRuns.Add((canvas.ToWindow, first, quads.RunCount));
            }
    }

    /// <summary>False once everything that the first scene shows is painted.</summary>
    private bool ShowSplash(Splash shown)
    {
        bool hasScene = cameraRuns.Count + windowRuns.Count > 0;
        if (hasScene && !atlas.IsBusy)
        {
            shown.Dispose();
            splash = null;
            return false;
        }

        Show(shown);
        return true;
    }

    private void Show(Splash shown)
    {
        device.SetRenderTarget(null);
        device.Viewport = new Viewport(0, 0, (int)Window.X, (int)Window.Y);
        device.Clear(sky);
        if (shown.Get(device) is { } picture)
            cover.Copy(device, picture);
    }

    private void PaintWorld(ReadOnlySpan<VisibleCanvas> visible, List<Particles> particles, Camera camera)
    {
        foreach (VisibleCanvas canvas in visible)
            if (canvas is { IsInWorld: true, IsInFront: false })
                canvases.Paint(canvas);

        canvases.Paint(particles, camera, Window.Y);
    }

    private void PaintFront(ReadOnlySpan<VisibleCanvas> visible)
    {
        bool hasBegun = false;
        foreach (VisibleCanvas canvas in visible)
            if (canvas.IsInFront)
            {
                if (!hasBegun)
                    quads.StartRun();
                hasBegun = true;
                canvases.Paint(canvas);
            }
    }

    private int StartRun()
    {
        quads.StartRun();
        return quads.RunCount - 1;
    }

    private void Draw(Camera camera, (int FirstRun, int FrontRun, int EndRun) flat, RenderTarget2D? target, bool isFirst, bool isAlone)
    {
        world ??= new WorldPainter(host, device, surfaces, cover, software);

        // Without a graphics card, shadows are drawn in every second frame only: they take a quarter of the processor's time.
        bool keepsShadows = software is not null && isAlone && frame % 2 == 0 && target is null && world.HasShadows;
        world.Prepare(camera, keepsShadows, out WorldView view);

        device.SetRenderTarget(target);
        Vector2 corner = new(camera.ViewportMin.X, 1f - camera.ViewportMax.Y), size = camera.ViewportMax - camera.ViewportMin;
        device.Viewport = new Viewport(
            (int)(corner.X * Window.X), (int)(corner.Y * Window.Y), (int)MathF.Ceiling(size.X * Window.X), (int)MathF.Ceiling(size.Y * Window.Y));

        // Clear ignores the viewport, so clearing colours for a second camera would erase the first one's picture.
        device.Clear(isFirst ? ClearOptions.Target | ClearOptions.DepthBuffer : ClearOptions.DepthBuffer, camera.Background, 1f, 0);
        world.Draw(view);
        device.DepthStencilState = DepthStencilState.DepthRead;
        quads.Draw(flat.FirstRun, flat.FrontRun, view.ViewProjection);
        device.DepthStencilState = DepthStencilState.None;
        quads.Draw(flat.FrontRun, flat.EndRun, view.ViewProjection);
    }
}
