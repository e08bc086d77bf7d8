namespace Kestrane.Ombrix;

/// <summary>A part that moves with the scene: an object, or else the texture of a material.</summary>
public sealed class MoveSceneElement
{
    private Tween? moving;
    private Vector3 target;

    public Transform? go { get; init; }
    public Material? mat { get; init; }

    /// <summary>The offset of one step, and its duration in seconds.</summary>
    public Vector3 offset { get; init; }
    public float duration { get; init; } = 1f;

    /// <summary>Lets the part drift between the steps.</summary>
    public bool updateMove { get; set; }
    public Vector3 updateMoveOffset { get; init; }

    private Vector3 Place
    {
        get => go?.Position ?? new Vector3(mat?.TextureOffset ?? Vector2.Zero, 0f);
        set
        {
            if (go != null)
                go.Position = value;
            else
                mat?.TextureOffset = new Vector2(value.X, value.Y);
        }
    }

    internal Tween LerpVector(Component owner)
    {
        Vector3 start = Place;

        // A step that begins during another one continues from that one's target.
        target = (moving is { IsRunning: true } ? target : start) + offset;
        moving?.Stop();
        return moving = owner.Animate(duration, t => Place = Vector3.Lerp(start, target, t), Curve.Smooth);
    }

    internal void Drift(float deltaTime)
    {
        if (updateMove && moving is not { IsRunning: true })
            Place += updateMoveOffset * deltaTime;
    }
}
