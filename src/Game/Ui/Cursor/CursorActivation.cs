namespace Kestrane.Ombrix;

/// <summary>
/// Decides whether the virtual cursor is active: it appears when its keys are used, and disappears when the mouse moves. During a press it
/// stays, as a mouse on the same table may tremble.
/// </summary>
public sealed class CursorActivation(GamepadReader reader, VirtualCursorConfig config, Input input)
{
    /// <summary>The mouse's position when it was last at rest. Comparing with it also detects slow movement.</summary>
    private Vector2 mouseRest = input.Mouse.Position;

    public bool IsActive { get; private set; }

    /// <summary>True when the state has changed.</summary>
    public bool Evaluate()
    {
        Vector2 mouse = input.Mouse.Position;
        bool hasMouseMoved = Vector2.Distance(mouse, mouseRest) > config.mouseMoveDeactivateThreshold;
        if (hasMouseMoved || reader.HasStickInput)
            mouseRest = mouse;

        bool before = IsActive;
        IsActive = reader.HasStickInput || (IsActive ? !hasMouseMoved || reader.TriggerPressed : reader.IsGamepadPressed);
        return IsActive != before;
    }
}
