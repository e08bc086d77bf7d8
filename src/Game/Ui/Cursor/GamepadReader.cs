namespace Kestrane.Ombrix;

/// <summary>Reads a gamepad, or the arrow keys and Return in its place.</summary>
public sealed class GamepadReader(VirtualCursorConfig config, Input input)
{
    /// <summary>How far a key press deflects the stick at first, so that a tap moves the cursor only a little.</summary>
    private const float TAP_PUSH = 0.25f;
    private const float LONG_PUSH = 0.5f;
    private const float SECONDS_TO_LONG_PUSH = 1f;

    private float secondsHeld;
    private bool wasTyping, isReturnTaken;

    /// <summary>The length is at most 1.</summary>
    public Vector2 Stick { get; private set; }
    public bool TriggerPressed { get; private set; }
    public bool HasStickInput => Stick.Length() > config.stickActivationThreshold;

    /// <summary>The gamepad's trigger or first button. Return isn't included, as it has other uses.</summary>
    public bool IsGamepadPressed => input.IsGamepadButtonDown || input.GamepadTrigger > config.triggerPressThreshold;

    /// <summary>Called once a frame.</summary>
    public void Read(float deltaTime)
    {
        Vector2 keys = input.IsTyping ? Vector2.Zero : ReadKeys();
        secondsHeld = keys == Vector2.Zero ? 0f : secondsHeld + deltaTime;
        if (keys != Vector2.Zero)
            keys *= float.Lerp(TAP_PUSH, LONG_PUSH, Math.Min(secondsHeld / SECONDS_TO_LONG_PUSH, 1f)) / keys.Length();

        Vector2 both = input.GamepadStick + keys;
        Stick = both.Length() > 1f ? Vector2.Normalize(both) : both;

        // A tap may be over within a slow frame, and the Return that ends typing presses nothing.
        bool isReturnDown = input.IsDown(Keys.Enter) || input.WentDown(Keys.Enter);
        isReturnTaken = isReturnDown && (isReturnTaken || wasTyping || input.IsTyping);
        wasTyping = input.IsTyping;
        TriggerPressed = IsGamepadPressed || (isReturnDown && !isReturnTaken);
    }

    private Vector2 ReadKeys() => new(Direction(Keys.Left, Keys.Right), Direction(Keys.Down, Keys.Up));

    private float Direction(Keys back, Keys forth) => (input.IsDown(forth) ? 1f : 0f) - (input.IsDown(back) ? 1f : 0f);
}
