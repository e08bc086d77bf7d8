namespace Kestrane.Platform;

/// <summary>Lets the player's device vibrate. A new effect replaces the running one.</summary>
public interface IHaptics
{
    /// <summary>Whether the device can vibrate. This changes when a gamepad is connected or disconnected.</summary>
    bool IsSupported { get; }

    /// <summary>Raised when an effect has ended or was stopped.</summary>
    event Action? OnStopped;

    /// <summary>Plays an effect at once. May throw if the device has a defect, as may the other overloads.</summary>
    void Play(HapticType type);

    void Play(HapticPreset preset);

    /// <param name="fallback">The effect for devices that only support presets.</param>
    void Play(HapticClip clip, HapticPreset fallback, bool isLooping);

    void Stop();
}
