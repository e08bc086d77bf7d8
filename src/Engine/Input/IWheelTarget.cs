namespace Kestrane.Engine;

/// <summary>Takes the wheel away from the scroll views that it lies in.</summary>
public interface IWheelTarget
{
    /// <summary>In notches, x to the right and y up.</summary>
    void TurnWheel(Vector2 windowPoint, Vector2 notches);
}
