namespace Kestrane.Engine;

/// <summary>
/// Movements of objects. A second call of the same method on the same object replaces the first. Without a curve, movements start and end
/// gently. For a given speed, divide the distance by it.
/// </summary>
public static class Tweens
{
    public static Tween MoveTo(this Transform what, Vector3 position, float seconds, Curve? curve = null)
    {
        Vector3 start = what.Position;
        return Begin(what, TweenKind.Place, seconds, curve, t => what.Position = Vector3.Lerp(start, position, t));
    }

    /// <summary>Moves smoothly through all points, at an even speed if the curve is straight.</summary>
    public static Tween MoveThrough(this Transform what, IReadOnlyList<Vector3> points, float seconds, Curve? curve = null)
    {
        var route = new Route(what.Position, points);
        return Begin(what, TweenKind.Place, seconds, curve, t => what.Position = route.At(t));
    }

    public static Tween SlideTo(this Rect what, Vector2 anchoredPosition, float seconds, Curve? curve = null)
    {
        Vector2 start = what.AnchoredPosition;
        void Pose(float t) => what.AnchoredPosition = Vector2.Lerp(start, anchoredPosition, t);
        return Begin(what, TweenKind.Place, seconds, curve, Pose);
    }

    /// <summary>Turns each angle separately: from 0 to 720 is two turns.</summary>
    public static Tween TurnTo(this Transform what, Vector3 localAngles, float seconds, Curve? curve = null)
    {
        Vector3 start = what.LocalAngles;
        return Begin(what, TweenKind.Angles, seconds, curve, t => what.LocalAngles = Vector3.Lerp(start, localAngles, t));
    }

    public static Tween ScaleTo(this Transform what, float scale, float seconds, Curve? curve = null)
    {
        Vector3 start = what.LocalScale, end = new(scale);
        return Begin(what, TweenKind.Scale, seconds, curve, t => what.LocalScale = Vector3.Lerp(start, end, t));
    }

    public static Tween FadeTo(this CanvasGroup what, float alpha, float seconds, Curve? curve = null)
    {
        float start = what.Alpha;
        return Begin(what, TweenKind.Alpha, seconds, curve, t => what.Alpha = float.Lerp(start, alpha, t));
    }

    /// <summary>
    /// Animates anything else: <paramref name="pose"/> gets the curve's value at once and every frame, at last the one at its end. Several
    /// of these run side by side.
    /// </summary>
    public static Tween Animate(this Component owner, float seconds, Action<float> pose, Curve? curve = null)
        => Begin(owner, TweenKind.Other, seconds, curve, pose);

    private static Tween Begin(Component what, TweenKind kind, float seconds, Curve? curve, Action<float> pose)
        => what.Host.Motions.Add(new Tween(what, kind, seconds, curve ?? Curve.Smooth, pose), what);
}
