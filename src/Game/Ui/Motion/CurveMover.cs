namespace Kestrane.Ombrix;

/// <summary>Moves to another object, and follows it if it moves.</summary>
public sealed class CurveMover : Component
{
    [SceneData] internal Curve moveCurve = Curve.Smooth;

    private Tween? moving;

    /// <summary>Starts a new movement, and ends the previous one.</summary>
    public Tween MoveWithCurve(Transform newParent, float duration)
    {
        moving?.Stop();
        Vector3 start = Transform.Position;
        return moving = this.Animate(duration, t => Transform.Position = Vector3.Lerp(start, newParent.Position, t), moveCurve);
    }
}
