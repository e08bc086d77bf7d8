namespace Kestrane.Platform;

/// <summary>A desktop lies in nobody's hand.</summary>
public sealed class NoHaptics : IHaptics
{
    public bool IsSupported => false;
    public void Play(HapticType type) { }
}
