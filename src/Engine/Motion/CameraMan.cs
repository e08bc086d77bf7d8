namespace Kestrane.Engine;

/// <summary>Moves one camera from one virtual camera to the next.</summary>
internal sealed class CameraMan(Camera camera)
{
    private VirtualCamera? wish;
    private Vector3 start;
    private Quaternion startRotation;

    /// <summary>The share of the way from the last virtual camera to the present one.</summary>
    private float share;

    public Camera Camera { get; } = camera;

    public void Follow(VirtualCamera best, Vector2 window, float seconds)
    {
        if (best != wish)
        {
            // The first virtual camera is taken at once, as there was nothing to see before.
            share = wish == null ? 1f : 0f;
            start = Camera.Transform.Position;
            startRotation = Camera.Transform.Rotation;
            wish = best;
        }

        share = best.BlendSeconds > 0f ? Math.Min(share + seconds / best.BlendSeconds, 1f) : 1f;

        Vector2 picture = (Camera.ViewportMax - Camera.ViewportMin) * window;
        float height = MathF.Tan(float.DegreesToRadians(Camera.FieldOfView) / 2f);

        // In a wider window there is more to see on both sides, but the targets stay where the canvases are.
        float width = height * Math.Min(picture.X / Math.Max(picture.Y, 1f), Canvases.WIDEST);
        Vector3 goal = best.Frame(new Vector2(width, height), best.Margin - Camera.Closeness);
        Quaternion rotation = best.Transform.Rotation;

        float gentle = Curve.Smooth.At(share);
        Camera.Transform.Position = Vector3.Lerp(start, goal, gentle);
        Camera.Transform.Rotation = share < 1f ? Quaternion.Slerp(startRotation, rotation, gentle) : rotation;
        if (Camera.Sway != Vector3.Zero)
            Camera.Transform.Turn(Camera.Sway);
    }
}
