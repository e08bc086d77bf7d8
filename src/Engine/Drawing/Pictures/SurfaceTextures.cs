using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>
/// The textures of pictures on meshes in the world. Each picture has a texture of its own, as it may be repeated and is seen from near and
/// far.
/// </summary>
internal sealed class SurfaceTextures(GameHost host, GraphicsDevice device) : IDisposable
{
    private const int MAX_SIDE = 512;

    /// <summary>A texture that wasn't drawn for so long is disposed. Its picture is painted again when it is needed.</summary>
    private const double SECONDS_UNTIL_GONE = 30;

    private readonly ConditionalWeakTable<Picture, Surface> surfaces = [];
    private readonly List<Surface> held = [];
    private readonly ConcurrentQueue<Surface> painted = new();
    private readonly byte[] band = new byte[1 << 16];
    private int underway;

    /// <summary>A visible picture hasn't been painted yet.</summary>
    public bool IsBusy => underway > 0;

    /// <summary>The next <see cref="Update"/> has something to upload.</summary>
    public bool HasNews => !painted.IsEmpty;

    /// <summary>Null while the picture is being painted, or if it can't be.</summary>
    public Texture2D? Get(Picture picture)
    {
        Surface surface = surfaces.GetOrCreateValue(picture);
        surface.LastUse = host.TimeInSight;
        if (surface.IsAsked)
            return surface.Texture;

        surface.IsAsked = true;
        underway++;
        ThreadPool.UnsafeQueueUserWorkItem(_ => Paint(picture, surface), null);
        return null;
    }

    /// <summary>Uploads what was painted. Runs once a frame, as only the game's thread may use the graphics card.</summary>
    public void Update()
    {
        for (int i = held.Count - 1; i >= 0; i--)
            if (host.TimeInSight - held[i].LastUse > SECONDS_UNTIL_GONE)
            {
                held[i].LetGo();
                held.RemoveAt(i);
            }

        while (painted.TryDequeue(out Surface? surface))
        {
            underway--;
            if (surface.Levels.Count == 0)
                continue;

            surface.Texture = Carry(surface);
            held.Add(surface);
        }
    }

    public void Dispose()
    {
        foreach (Surface surface in held)
            surface.LetGo();
    }

    private void Paint(Picture picture, Surface surface)
    {
        try
        {
            float scale = MathF.Min(1f, (float)MAX_SIDE / Math.Max(picture.Width, picture.Height));
            (surface.Width, surface.Height) = (Math.Max(1, (int)(picture.Width * scale)), Math.Max(1, (int)(picture.Height * scale)));
            for (int width = surface.Width, height = surface.Height; ; width = Math.Max(1, width / 2), height = Math.Max(1, height / 2))
            {
                if (picture.Paint(width, height) is not { } bitmap)
                    break;

                surface.Levels.Add(bitmap);
                if (width == 1 && height == 1)
                    break;
            }
        }
        catch (Exception error)
        {
            host.Report("Painting a surface failed", error);
            surface.ForgetLevels();
        }

        painted.Enqueue(surface);
    }

    private Texture2D Carry(Surface surface)
    {
        Texture2D texture = new(device, surface.Width, surface.Height, true, SurfaceFormat.Color);
        for (int level = 0; level < surface.Levels.Count; level++)
            TilePage.Write(surface.Levels[level], texture, level, 0, 0, band);
        surface.ForgetLevels();
        return texture;
    }

    private sealed class Surface
    {
        public int Width, Height;
        public Texture2D? Texture;
        public double LastUse;

        /// <summary>The texture exists or is being painted, or the picture can't be painted at all.</summary>
        public bool IsAsked;

        /// <summary>The painted copies, from the largest down to a single pixel.</summary>
        public readonly List<SKBitmap> Levels = [];

        public void LetGo()
        {
            Texture?.Dispose();
            (Texture, IsAsked) = (null, false);
        }

        public void ForgetLevels()
        {
            foreach (SKBitmap level in Levels)
                level.Dispose();
            Levels.Clear();
        }
    }
}
