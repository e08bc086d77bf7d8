using Kestrane.Platform;
using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Vibration for layouts and animations, which attach its methods to events.</summary>
public sealed class Vibrations : Component
{
    /// <summary>For single and constant vibration, from 0 to 1.</summary>
    [SceneData] internal float Intensity = 1f, Sharpness = 1f;

    /// <summary>For constant vibration, in seconds.</summary>
    [SceneData] internal float Duration;
    [SceneData] internal HapticClip hapticClip = new();

    /// <summary>Used on devices that can't play clips.</summary>
    [SceneData] internal HapticPreset defaultPreset = HapticPreset.None;

    public readonly SceneEvent OnVibrationStopped = new();

    private const float SINGLE_SECONDS = 0.06f;

    private GameVibration? vibration;

    public override void Enabled()
    {
        base.Enabled();
        vibration = Host.Scenes.Find<GameManager>()?.Managers?.Vibration;
        vibration?.OnStopped += OnVibrationStopped.Raise;
    }

    public override void Disabled()
    {
        base.Disabled();
        vibration?.OnStopped -= OnVibrationStopped.Raise;
    }

    public void HapticVibrationSelection() => Play(HapticPreset.Selection);
    public void HapticVibrationSuccess() => Play(HapticPreset.Success);
    public void HapticVibrationWarning() => Play(HapticPreset.Warning);
    public void HapticVibrationFailure() => Play(HapticPreset.Failure);
    public void HapticVibrationLightImpact() => Play(HapticPreset.LightImpact);
    public void HapticVibrationMediumImpact() => Play(HapticPreset.MediumImpact);
    public void HapticVibrationHeavyImpact() => Play(HapticPreset.HeavyImpact);
    public void HapticVibrationRigidImpact() => Play(HapticPreset.RigidImpact);
    public void HapticVibrationSoftImpact() => Play(HapticPreset.SoftImpact);

    public void PlayClip() => Play(hapticClip);
    public void LoopClip() => Play(hapticClip, isLooping: true);
    public void TransientVibration() => Play(new HapticClip(new HapticPulse(Intensity, Sharpness, SINGLE_SECONDS)));
    public void ContinuousVibration() => Play(new HapticClip(new HapticPulse(Intensity, Sharpness, Duration)));
    public void StopVibration() => vibration?.Stop();

    private void Play(HapticPreset preset) => vibration?.Play($"{preset}", haptics => haptics.Play(preset));

    private void Play(HapticClip clip, bool isLooping = false) =>
        vibration?.Play("clip", haptics => haptics.Play(clip, defaultPreset, isLooping));
}
