namespace Kestrane.Engine;

/// <summary>Plays sounds on a device.</summary>
internal interface ISpeaker : IDisposable
{
    /// <summary>Starts a sound, with a volume from 0 to 1 and a factor for the pitch. Null when no more can play at once.</summary>
    IPlayback? Start(Sound sound, float volume, float pitch, bool loops);
}
