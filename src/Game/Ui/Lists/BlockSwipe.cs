namespace Kestrane.Ombrix;

/// <summary>A swipe that begins here moves nothing that lies below.</summary>
public sealed class BlockSwipe : Component, IDragTarget
{
    public void Drag(Vector2 movement) { }
    public void Drop() { }
}
