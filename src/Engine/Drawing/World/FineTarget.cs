using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>
/// The world is drawn here first, with smooth edges. Where the processor has to draw, that would take more than everything
/// else, so only captures are made this way.
/// </summary>
internal sealed class FineTarget(GraphicsDevice device, CoverPass cover) : IDisposable
{
    private const int SAMPLES = 4;

    private RenderTarget2D? target;

    public RenderTarget2D Get(Vector2 size)
    {
        if (target is not null && target.Width == (int)size.X && target.Height == (int)size.Y)
            return target;

        target?.Dispose();
        target = new(
            device, (int)size.X, (int)size.Y, false, SurfaceFormat.Color, DepthFormat.Depth24, SAMPLES, RenderTargetUsage.PreserveContents);
        return target;
    }

    /// <summary>Puts what was drawn into the window.</summary>
    public void Show() => cover.Copy(device, target!);

    public void Dispose() => target?.Dispose();
}
