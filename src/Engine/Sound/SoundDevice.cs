using Microsoft.Xna.Framework.Audio;

namespace Kestrane.Engine;

/// <summary>The loudspeakers of this computer.</summary>
internal sealed class SoundDevice : ISpeaker
{
    private SoundDevice() { }

    /// <summary>Null if there are none.</summary>
    public static SoundDevice? Find()
    {
        try
        {
            // Only playing a sound shows whether there is a device.
            using SoundEffect silence = new(new byte[4], Waveform.RATE, AudioChannels.Stereo);
            return new SoundDevice();
        }
        catch (NoAudioHardwareException)
        {
            return null;
        }
    }

    public IPlayback? Start(Sound sound, float volume, float pitch, bool loops)
    {
        SoundEffect effect = sound.GetOnDevice(samples => new SoundEffect(samples, Waveform.RATE, AudioChannels.Stereo));
        SoundEffectInstance instance = effect.CreateInstance();
        var playback = new Playback(instance);
        try
        {
            instance.IsLooped = loops;
            playback.Change(volume, pitch);
            instance.Play();
            return playback;
        }
        catch (InstancePlayLimitException)
        {
            instance.Dispose();
            return null;
        }
    }

    public void Dispose() { }

    private sealed class Playback(SoundEffectInstance instance) : IPlayback
    {
        public bool HasEnded => instance.IsDisposed || instance.State == SoundState.Stopped;

        public void Change(float volume, float pitch)
        {
            instance.Volume = Math.Clamp(volume, 0f, 1f);
            instance.Pitch = Math.Clamp(MathF.Log2(pitch), -1f, 1f);
        }

        public void Dispose() => instance.Dispose();
    }
}
