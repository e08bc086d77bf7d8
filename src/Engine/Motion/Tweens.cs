namespace Kestrane.Engine;

/// <summary>
/// A second call of the same on the same object replaces the first. Without a curve, movements start and end gently.
/// For a given speed, divide the distance by it.
/// </summary>
public static class Tweens
{
    public static Tween MoveTo(this Transform what, Vector3 position, float seconds, Curve? curve = null) => throw null!;
    public static Tween MoveThrough(this Transform what, IReadOnlyList<Vector3> points, float seconds, Curve? curve = null)
        => throw null!;
    public static Tween SlideTo(this Rect what, Vector2 anchoredPosition, float seconds, Curve? curve = null) => throw null!;

    /// <summary>Each angle for itself: from 0 to 720 is two turns.</summary>
    public static Tween TurnTo(this Transform what, Vector3 localAngles, float seconds, Curve? curve = null) => throw null!;
    public static Tween ScaleTo(this Transform what, float scale, float seconds, Curve? curve = null) => throw null!;
    public static Tween FadeTo(this CanvasGroup what, float alpha, float seconds, Curve? curve = null) => throw null!;

    /// <summary>
    /// Anything else: <paramref name="pose"/> gets the curve's value every frame, and 1 at the end. Several run side by side.
    /// </summary>
    public static Tween Animate(this Component owner, float seconds, Action<float> pose, Curve? curve = null) => throw null!;
}
