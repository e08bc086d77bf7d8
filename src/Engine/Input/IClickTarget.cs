namespace Kestrane.Engine;

/// <summary>Reacts to clicks: presses that are released where they began, without scrolling.</summary>
internal interface IClickTarget
{
    void Click(Vector2 windowPoint);
}
