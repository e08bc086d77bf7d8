namespace Kestrane.Ombrix;

/// <summary>Keeps a swipe that begins here from scrolling what lies below.</summary>
public sealed class BlockSwipe : Component, IDragTarget
{
    public void Drag(Vector2 movement) { }
    public void Drop() { }
}
