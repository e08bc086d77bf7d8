namespace Kestrane.Engine;

/// <summary>Receives drags in place of the scroll view behind it, in every frame from the first movement to the release.</summary>
public interface IDragTarget
{
    /// <summary>Called with the movement since the last frame, in units of the design, x to the right and y up.</summary>
    void Drag(Vector2 movement);
    void Drop();
}
