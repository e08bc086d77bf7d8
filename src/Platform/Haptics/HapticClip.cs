namespace Kestrane.Platform;

/// <summary>A vibration that consists of pulses.</summary>
public sealed record HapticClip(params IReadOnlyList<HapticPulse> Pulses);
