/*
 * One step of ObjectMover: an anchored offset, its seconds and easing.
 */
namespace Kestrane.Ombrix;

public sealed record MovementType(Vector2 Offset, float Time = 1f)
{
    public Curve Curve { get; init; } = Curve.Linear;
}
