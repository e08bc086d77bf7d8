using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Controls the two motors of a gamepad: the heavy one for dull vibration, the light one for sharp.</summary>
internal sealed class GamepadHaptics(GameHost host) : IHaptics
{
    /// <summary>The pulses are long enough for motors, which need a moment to start.</summary>
    private static readonly Dictionary<HapticPreset, HapticClip> presets = new()
    {
        [HapticPreset.Selection] = new(new HapticPulse(0.3f, 1f, 0.04f)),
        [HapticPreset.Success] = new(new HapticPulse(0.5f, 0.6f, 0.08f), new HapticPulse(0f, 0f, 0.08f), new HapticPulse(0.8f, 0.6f, 0.12f)),
        [HapticPreset.Warning] = new(new HapticPulse(0.8f, 0.4f, 0.12f), new HapticPulse(0f, 0f, 0.1f), new HapticPulse(0.5f, 0.4f, 0.08f)),
        [HapticPreset.Failure] = new(
            new HapticPulse(0.8f, 0.3f, 0.08f), new HapticPulse(0f, 0f, 0.06f), new HapticPulse(0.8f, 0.3f, 0.08f),
            new HapticPulse(0f, 0f, 0.06f), new HapticPulse(1f, 0.1f, 0.14f)),
        [HapticPreset.LightImpact] = new(new HapticPulse(0.35f, 0.8f, 0.05f)),
        [HapticPreset.MediumImpact] = new(new HapticPulse(0.7f, 0.4f, 0.1f)),
        [HapticPreset.HeavyImpact] = new(new HapticPulse(1f, 0.2f, 0.16f)),
        [HapticPreset.RigidImpact] = new(new HapticPulse(0.9f, 1f, 0.06f)),
        [HapticPreset.SoftImpact] = new(new HapticPulse(0.6f, 0f, 0.12f))
    };

    /// <summary>The number of the clip that currently controls the motors.</summary>
    private int turn;

    public event Action? OnStopped;

    public bool IsSupported => host.Input.CanRumble;

    public void Play(HapticType type)
    {
        if (type != HapticType.None)
            Play((HapticPreset)type);
    }

    public void Play(HapticPreset preset)
    {
        if (presets.TryGetValue(preset, out HapticClip? clip))
            Play(clip, preset, isLooping: false);
    }

    public void Play(HapticClip clip, HapticPreset fallback, bool isLooping)
    {
        // A clip without any length would loop within a single frame.
        if (clip.Pulses.Any(pulse => pulse.Seconds >= 0.001f))
            Run(clip, isLooping, ++turn).Forget("Vibrating a gamepad");
    }

    public void Stop()
    {
        turn++;
        host.Input.Rumble(0f, 0f);
        OnStopped.Raise();
    }

    private async Task Run(HapticClip clip, bool isLooping, int ownTurn)
    {
        do
        {
            foreach (HapticPulse pulse in clip.Pulses)
            {
                host.Input.Rumble(pulse.Intensity * (1f - pulse.Sharpness), pulse.Intensity * pulse.Sharpness);
                await host.Clock.Delay(pulse.Seconds);
                if (turn != ownTurn)
                    return;
            }
        }
        while (isLooping);

        Stop();
    }
}
