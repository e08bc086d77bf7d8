namespace Kestrane.Engine;

/// <summary>Looks along z. Cameras draw in the order in which they were added, below all canvases.</summary>
public sealed class Camera : Component
{
    private const float NEAREST = 0.3f;
    private const float FARTHEST = 300f;

    /// <summary>From the lower to the upper edge of the picture, in degrees.</summary>
    public float FieldOfView { get; set; } = 50f;

    /// <summary>The colour where nothing is drawn, not even a sky. Cameras after the first one keep what is drawn already.</summary>
    public Color Background { get; set; } = new(124, 203, 255);

    /// <summary>Degrees by which the camera turns away from where its virtual camera wants it, such as after a push.</summary>
    public Vector3 Sway { get; set; }

    /// <summary>Metres by which the room around the targets is smaller, so that the camera comes closer.</summary>
    public float Closeness { get; set; }

    /// <summary>The part of the window it draws to, from (0, 0) to (1, 1).</summary>
    public Vector2 ViewportMin { get; set; }
    public Vector2 ViewportMax { get; set; } = Vector2.One;

    /// <summary>Nothing of what it sees is shown: a curtain is closed, or a later camera fills the window.</summary>
    public bool IsCovered
    {
        get
        {
            foreach (Curtain curtain in Host.ActiveComponents<Curtain>())
                if (curtain.IsClosed)
                    return true;

            List<Camera> cameras = Host.ActiveComponents<Camera>();
            for (int i = cameras.Count - 1; i >= 0 && cameras[i] != this; i--)
                if (cameras[i].ViewportMin == Vector2.Zero && cameras[i].ViewportMax == Vector2.One)
                    return true;

            return false;
        }
    }

    public (Vector3 Origin, Vector3 Direction) RayThrough(Vector2 windowPoint)
    {
        Matrix4x4 projection = Projection;
        Vector2 point = (windowPoint / Host.App.WindowSize - ViewportMin) / (ViewportMax - ViewportMin) * 2f - Vector2.One;
        Vector3 ahead = new(point.X / projection.M11, point.Y / projection.M22, 1f);
        return (Transform.Position, Vector3.Normalize(Vector3.Transform(ahead, Transform.Rotation)));
    }

    /// <summary>From the world into the camera's own space, whatever the scale of its parents.</summary>
    internal Matrix4x4 View
    {
        get
        {
            Quaternion rotation = Transform.Rotation;
            return Matrix4x4.CreateLookToLeftHanded(
                Transform.Position, Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Transform(Vector3.UnitY, rotation));
        }
    }

    internal Matrix4x4 Projection
    {
        get
        {
            Vector2 size = Vector2.Max(Vector2.One, (ViewportMax - ViewportMin) * Host.App.WindowSize);
            return Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(
                float.DegreesToRadians(FieldOfView), size.X / size.Y, NEAREST, FARTHEST);
        }
    }

    /// <summary>Where a point of the world is seen, in pixels from the lower left of the window.</summary>
    public Vector2 ToWindow(Vector3 position)
    {
        Vector4 seen = Vector4.Transform(position, View * Projection);

        // Behind the camera there is no such point; far out on the right side of the picture is the best answer.
        Vector2 point = new Vector2(seen.X, seen.Y) / MathF.Max(MathF.Abs(seen.W), 1e-3f);
        return (ViewportMin + (point + Vector2.One) / 2f * (ViewportMax - ViewportMin)) * Host.App.WindowSize;
    }
}
