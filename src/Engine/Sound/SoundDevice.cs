using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Audio;

namespace Kestrane.Engine;

/// <summary>
/// The loudspeakers of this computer. When a headset is plugged in or out, sounds go on with what the system uses then. The sound library would
/// stay with the old one, or silent.
/// </summary>
internal sealed partial class SoundDevice : ISpeaker
{
    private const string LIBRARY = "openal";
    private const int IS_CONNECTED = 0x313, LOUDSPEAKERS = 0x19D4, HAS_CHANGED = 0x19D6;

    private static readonly TimeSpan betweenTries = TimeSpan.FromSeconds(1);

    /// <summary>Whether the system has begun to use another one.</summary>
    private static volatile bool isOld;

    private readonly nint device = FindDevice(FindContext());
    private Task search = Task.CompletedTask;

    private unsafe SoundDevice()
    {
        var listen = (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<int, int, nint, int, nint, nint, void>, nint, void>)
            FindFunction(device, "alcEventCallbackSOFT");
        var choose = (delegate* unmanaged[Cdecl]<int, int*, byte, byte>)FindFunction(device, "alcEventControlSOFT");

        // Linux moves the sounds by itself.
        if (OperatingSystem.IsLinux() || listen is null || choose is null)
            return;

        int change = HAS_CHANGED;
        listen(&Hear, 0);
        _ = choose(1, &change, 1);
    }

    private bool IsConnected
    {
        get
        {
            int isConnected = 1;
            ReadNumbers(device, IS_CONNECTED, 1, ref isConnected);
            return isConnected != 0;
        }
    }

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
        // The library answers nothing while it opens another device.
        if (!search.IsCompleted)
            return null;

        if (isOld || !IsConnected)
        {
            isOld = false;
            search = Task.Run(FindOther);
            return null;
        }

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

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(int change, int kind, nint changed, int length, nint message, nint data) => isOld |= kind == LOUDSPEAKERS;

    private async Task FindOther()
    {
        if (!TakeOther())
            await Task.Delay(betweenTries, TimeProvider.System);
    }

    private unsafe bool TakeOther()
    {
        var reopen = (delegate* unmanaged[Cdecl]<nint, nint, nint, byte>)FindFunction(device, "alcReopenDeviceSOFT");
        return reopen is not null && reopen(device, 0, 0) != 0;
    }

    [LibraryImport(LIBRARY, EntryPoint = "alcGetCurrentContext")]
    private static partial nint FindContext();

    [LibraryImport(LIBRARY, EntryPoint = "alcGetContextsDevice")]
    private static partial nint FindDevice(nint context);

    [LibraryImport(LIBRARY, EntryPoint = "alcGetIntegerv")]
    private static partial void ReadNumbers(nint device, int kind, int count, ref int numbers);

    /// <summary>Null if the library is too old to have it.</summary>
    [LibraryImport(LIBRARY, EntryPoint = "alcGetProcAddress", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindFunction(nint device, string name);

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
