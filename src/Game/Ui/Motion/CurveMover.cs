namespace Kestrane.Ombrix;

/// <summary>Moves to where something else is, also while that moves on.</summary>
public sealed class CurveMover : Component
{
    [SceneData] internal Curve moveCurve = Curve.Smooth;

    private Tween? moving;

    /// <summary>A new way ends the one before.</summary>
    public Tween MoveWithCurve(Transform newParent, float duration)
    {
        moving?.Stop();
        Vector3 start = Transform.Position;
        return moving = this.Animate(duration, t => Transform.Position = Vector3.Lerp(start, newParent.Position, t), moveCurve);
    }
}
