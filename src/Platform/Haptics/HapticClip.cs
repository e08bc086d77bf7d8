namespace Kestrane.Platform;

/// <summary>A vibration, pulse by pulse.</summary>
public sealed record HapticClip(params IReadOnlyList<HapticPulse> Pulses);
