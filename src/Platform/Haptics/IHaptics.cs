namespace Kestrane.Platform;

/// <summary>Makes the player's device vibrate. A new effect replaces the running one.</summary>
public interface IHaptics
{
    /// <summary>Can change while the game runs: a gamepad comes and goes.</summary>
    bool IsSupported { get; }

    /// <summary>An effect has ended, or was stopped.</summary>
    event Action? OnStopped;

    /// <summary>Starts at once, and may throw on a broken device, as may the other overloads.</summary>
    void Play(HapticType type);

    void Play(HapticPreset preset);

    /// <param name="fallback">Played on devices that only know presets.</param>
    void Play(HapticClip clip, HapticPreset fallback, bool isLooping);

    void Stop();
}
