using System.Collections.Concurrent;

namespace Kestrane.Engine;

/// <summary>The mouse or finger. The window tells of each press and release, so that none is too short to be seen.</summary>
internal sealed class MousePointer : IPointerSource
{
    private readonly ConcurrentQueue<(bool IsDown, Vector2 Point)> changes = new();
    private Vector2 latest;

    public Vector2 Position { get; private set; }
    public bool IsDown { get; private set; }

    public void Move(Vector2 point) => Position = latest = point;

    public void Change(bool isDown, Vector2 point)
    {
        changes.Enqueue((isDown, point));
        latest = point;
    }

    /// <summary>Releases the pointer, because another window may get the actual release.</summary>
    public void LetGo()
    {
        changes.Clear();
        IsDown = false;
    }

    /// <summary>
    /// Takes over the next press or release since the last frame. False when there is none left; then the position is the present one.
    /// </summary>
    public bool Advance()
    {
        bool isChanged = changes.TryDequeue(out (bool IsDown, Vector2 Point) change);
        if (isChanged)
            (IsDown, Position) = change;
        else
            Position = latest;

        return isChanged;
    }
}
