using System.Collections.Concurrent;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Kestrane.Engine;

/// <summary>Pictures on forms in the world. Each has a texture of its own, as it may be repeated and is seen from near and far.</summary>
internal sealed class SurfaceTextures(GameHost host, GraphicsDevice device) : IDisposable
{
    private const int MAX_SIDE = 512;

    private readonly ConditionalWeakTable<Picture, Surface> surfaces = [];
    private readonly List<Texture2D> textures = [];
    private readonly ConcurrentQueue<Surface> painted = new();
    private int underway;

    /// <summary>Something that is to be seen hasn't been painted yet.</summary>
    public bool IsBusy => underway > 0;

    /// <summary>The next <see cref="Update"/> has something to carry over.</summary>
    public bool HasNews => !painted.IsEmpty;

    /// <summary>Null while it is being painted, and for one that can't be.</summary>
    public Texture2D? Get(Picture picture)
    {
        if (surfaces.TryGetValue(picture, out Surface? surface))
            return surface.Texture;

        surfaces.Add(picture, surface = new Surface());
        underway++;
        ThreadPool.UnsafeQueueUserWorkItem(_ => Paint(picture, surface), null);
        return null;
    }

    /// <summary>Once a frame: only the game's thread may talk to the graphics card.</summary>
    public void Update()
    {
        while (painted.TryDequeue(out Surface? surface))
        {
            underway--;
            if (surface.Levels.Count > 0)
                textures.Add(surface.Texture = Carry(surface));
        }
    }

    public void Dispose()
    {
        foreach (Texture2D texture in textures)
            texture.Dispose();
    }

    private void Paint(Picture picture, Surface surface)
    {
        try
        {
            float scale = MathF.Min(1f, (float)MAX_SIDE / Math.Max(picture.Width, picture.Height));
            (surface.Width, surface.Height) = (Math.Max(1, (int)(picture.Width * scale)), Math.Max(1, (int)(picture.Height * scale)));
            for (int width = surface.Width, height = surface.Height; ; width = Math.Max(1, width / 2), height = Math.Max(1, height / 2))
            {
                using SKBitmap? bitmap = picture.Paint(width, height);
                if (bitmap is null)
                    break;

                surface.Levels.Add(bitmap.Bytes);
                if (width == 1 && height == 1)
                    break;
            }
        }
        catch (Exception error)
        {
            host.Report("Painting a surface failed", error);
            surface.Levels.Clear();
        }

        painted.Enqueue(surface);
    }

    private Texture2D Carry(Surface surface)
    {
        Texture2D texture = new(device, surface.Width, surface.Height, true, SurfaceFormat.Color);
        for (int level = 0; level < surface.Levels.Count; level++)
            texture.SetData(level, null, surface.Levels[level], 0, surface.Levels[level].Length);
        surface.Levels.Clear();
        return texture;
    }

    private sealed class Surface
    {
        public int Width, Height;
        public Texture2D? Texture;

        /// <summary>From the largest to a single point, once they are painted.</summary>
        public readonly List<byte[]> Levels = [];
    }
}
