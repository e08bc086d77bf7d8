using System.Collections.Concurrent;

namespace Kestrane.Engine;

/// <summary>The mouse or finger. The window tells of each press and release, so that none is too short to be seen.</summary>
internal sealed class MousePointer : IPointerSource
{
    private readonly ConcurrentQueue<(bool IsDown, Vector2 Point)> changes = new();

    public Vector2 Position { get; set; }
    public bool IsDown { get; private set; }

    public void Change(bool isDown, Vector2 point) => changes.Enqueue((isDown, point));

    /// <summary>Goes on to the next press or release there was. False when there is no other.</summary>
    public bool Advance()
    {
        if (!changes.TryDequeue(out (bool IsDown, Vector2 Point) change))
            return false;

        (IsDown, Position) = change;
        return true;
    }
}
