namespace Kestrane.Ombrix;

/// <summary>Decides who points: the cursor comes when its keys are used, and goes when the mouse moves.</summary>
public sealed class CursorActivation(GamepadReader reader, VirtualCursorConfig config, Input input)
{
    private Vector2 lastMousePosition = input.Mouse.Position;

    public bool IsActive { get; private set; }

    /// <summary>True when that has changed.</summary>
    public bool Evaluate()
    {
        Vector2 mouse = input.Mouse.Position;
        bool hasMouseMoved = Vector2.Distance(mouse, lastMousePosition) > config.mouseMoveDeactivateThreshold;
        lastMousePosition = mouse;

        bool before = IsActive;
        IsActive = reader.HasStickInput || (IsActive ? !hasMouseMoved : reader.IsGamepadPressed);
        return IsActive != before;
    }
}
