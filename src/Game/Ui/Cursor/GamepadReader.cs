namespace Kestrane.Ombrix;

/// <summary>What the player does with a gamepad or, in its place, with the arrow keys and Return.</summary>
public sealed class GamepadReader(VirtualCursorConfig config, Input input)
{
    /// <summary>A key knows only down and up. It pushes the stick gently, so that a tap moves the cursor a little.</summary>
    private const float TAP_PUSH = 0.25f;
    private const float LONG_PUSH = 0.5f;
    private const float SECONDS_TO_LONG_PUSH = 1f;

    private float secondsHeld;

    /// <summary>No longer than 1.</summary>
    public Vector2 Stick { get; private set; }
    public bool TriggerPressed { get; private set; }
    public bool HasStickInput => Stick.Length() > config.stickActivationThreshold;

    /// <summary>Its trigger or its first button. Return alone has other uses.</summary>
    public bool IsGamepadPressed => input.IsGamepadButtonDown || input.GamepadTrigger > config.triggerPressThreshold;

    /// <summary>Once a frame.</summary>
    public void Read(float deltaTime)
    {
        Vector2 keys = input.IsTyping ? Vector2.Zero : ReadKeys();
        secondsHeld = keys == Vector2.Zero ? 0f : secondsHeld + deltaTime;
        if (keys != Vector2.Zero)
            keys *= float.Lerp(TAP_PUSH, LONG_PUSH, Math.Min(secondsHeld / SECONDS_TO_LONG_PUSH, 1f)) / keys.Length();

        Vector2 both = input.GamepadStick + keys;
        Stick = both.Length() > 1f ? Vector2.Normalize(both) : both;
        TriggerPressed = IsGamepadPressed || (!input.IsTyping && input.IsDown(Keys.Enter));
    }

    private Vector2 ReadKeys() => new(Direction(Keys.Left, Keys.Right), Direction(Keys.Down, Keys.Up));

    private float Direction(Keys back, Keys forth) => (input.IsDown(forth) ? 1f : 0f) - (input.IsDown(back) ? 1f : 0f);
}
