namespace Kestrane.Platform;

/// <param name="Intensity">From 0, a pause, to 1.</param>
/// <param name="Sharpness">From 0, a dull rumble, to 1, a fine buzz.</param>
public readonly record struct HapticPulse(float Intensity, float Sharpness, float Seconds);
