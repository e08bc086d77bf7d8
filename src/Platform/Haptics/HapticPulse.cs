namespace Kestrane.Platform;

/// <param name="Intensity">The strength, from 0 for a pause to 1.</param>
/// <param name="Sharpness">The sharpness, from 0 for a dull vibration to 1 for a sharp one.</param>
public readonly record struct HapticPulse(float Intensity, float Sharpness, float Seconds);
