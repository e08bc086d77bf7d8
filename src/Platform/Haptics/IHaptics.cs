namespace Kestrane.Platform;

/// <summary>Makes the device tremble in the player's hand.</summary>
public interface IHaptics
{
    bool IsSupported { get; }

    /// <summary>Begins at once, and may throw on a device that is broken.</summary>
    void Play(HapticType type);
}
