namespace Kestrane.Engine;

/// <summary>Makes samples heard.</summary>
internal interface ISpeaker : IDisposable
{
    /// <summary>Volume from 0 to 1, pitch as a factor. Null when it can't play any more at once.</summary>
    IPlayback? Start(Sound sound, float volume, float pitch, bool loops);
}
