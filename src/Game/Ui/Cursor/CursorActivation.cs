namespace Kestrane.Ombrix;

/// <summary>Decides who points: the cursor comes when its keys are used, and goes when the mouse moves.</summary>
public sealed class CursorActivation(GamepadReader reader, VirtualCursorConfig config, Input input)
{
    /// <summary>Where the mouse was left. However slowly it is moved, it gets away from there.</summary>
    private Vector2 mouseRest = input.Mouse.Position;

    public bool IsActive { get; private set; }

    /// <summary>True when that has changed.</summary>
    public bool Evaluate()
    {
        Vector2 mouse = input.Mouse.Position;
        bool hasMouseMoved = Vector2.Distance(mouse, mouseRest) > config.mouseMoveDeactivateThreshold;
        if (hasMouseMoved || reader.HasStickInput)
            mouseRest = mouse;

        bool before = IsActive;
        IsActive = reader.HasStickInput || (IsActive ? !hasMouseMoved : reader.IsGamepadPressed);
        return IsActive != before;
    }
}
