namespace Kestrane.Engine;

/// <summary>Receives the mouse wheel in place of the scroll views around it.</summary>
public interface IWheelTarget
{
    /// <summary>Called with the wheel's movement in notches, x to the right and y up.</summary>
    void TurnWheel(Vector2 windowPoint, Vector2 notches);
}
