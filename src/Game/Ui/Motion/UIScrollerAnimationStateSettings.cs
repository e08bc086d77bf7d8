/*
 * Pace of one UIScroller movement, found by State; its defaults serve states without an entry.
 */
namespace Kestrane.Ombrix;

public sealed record UIScrollerAnimationStateSettings(UIScrollerState State)
{
    public float DelayBeforeAnimateStart { get; init; }
    public float MovementTimeInSeconds { get; init; } = 1f;
    public Curve AnimationCurve { get; init; } = Curve.Linear;
}
