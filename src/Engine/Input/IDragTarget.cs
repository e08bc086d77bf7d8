namespace Kestrane.Engine;

/// <summary>Takes drags away from the scroll view behind it. Every frame from the first movement to the release.</summary>
public interface IDragTarget
{
    /// <summary>In units of the design since the last frame, x to the right and y up.</summary>
    void Drag(Vector2 movement);
    void Drop();
}
