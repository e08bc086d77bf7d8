namespace Kestrane.Engine;

/// <summary>Takes drags away from the scroll view behind it. Every frame from the first movement to the release.</summary>
public interface IDragTarget
{
    void Drag(Vector2 movement);
    void Drop();
}
