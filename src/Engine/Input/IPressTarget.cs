namespace Kestrane.Engine;

/// <summary>
/// For a component that wants more than clicks. The nearest one at or above the place that was hit takes the press, and
/// it always gets the release too, also when it is hidden or the window loses the focus in between.
/// </summary>
public interface IPressTarget
{
    void Press(Vector2 windowPoint);
    void Release(Vector2 windowPoint);
}
