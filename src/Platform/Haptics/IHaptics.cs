namespace Kestrane.Platform;

/// <summary>Makes the device tremble in the player's hand. What begins ends what was felt before.</summary>
public interface IHaptics
{
    /// <summary>Can change while the game runs: a gamepad comes and goes.</summary>
    bool IsSupported { get; }

    /// <summary>It is over, by itself or because it was stopped.</summary>
    event Action? OnStopped;

    /// <summary>Begins at once, and may throw on a device that is broken. So do the others.</summary>
    void Play(HapticType type);

    void Play(HapticPreset preset);

    /// <param name="fallback">For devices that know presets only.</param>
    void Play(HapticClip clip, HapticPreset fallback, bool isLooping);

    void Stop();
}
