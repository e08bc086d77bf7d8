namespace Kestrane.Ombrix;

/// <summary>Converts the deflection of a stick into movement on the screen: slow for aiming, and faster the longer it lasts.</summary>
public sealed class CursorAccelerationModel(VirtualCursorConfig config)
{
    private const float REFERENCE_HEIGHT = 1080f;

    private float rampTime;

    /// <summary>Returns the cursor's movement in pixels.</summary>
    public Vector2 ComputeDelta(Vector2 rawStick, float deltaTime, float screenHeight)
    {
        float length = rawStick.Length();
        float push = Math.Clamp((length - config.innerDeadzone) / (config.outerDeadzone - config.innerDeadzone), 0f, 1f);
        if (push <= 0f)
        {
            ResetRamp();
            return Vector2.Zero;
        }

        rampTime += deltaTime;
        float ramp = config.rampCurve.At(Math.Min(rampTime / config.rampDuration, 1f));
        float speed = config.responseCurve.At(push) * config.baseSpeed * (1f + (config.maxAccelMultiplier - 1f) * ramp);
        return rawStick / length * speed * (screenHeight / REFERENCE_HEIGHT) * deltaTime;
    }

    public void ResetRamp() => rampTime = 0f;
}
