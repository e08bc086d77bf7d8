namespace Kestrane.Engine;

/// <summary>What acts as the pointer: the mouse or finger, a cursor moved by a gamepad, a test.</summary>
public interface IPointerSource
{
    Vector2 Position { get; }
    bool IsDown { get; }
}
