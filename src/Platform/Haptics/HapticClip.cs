namespace Kestrane.Platform;

/// <summary>What a hand feels, pulse by pulse.</summary>
public sealed record HapticClip(params IReadOnlyList<HapticPulse> Pulses);
