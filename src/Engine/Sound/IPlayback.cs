namespace Kestrane.Engine;

/// <summary>A sound that the device is playing. Dispose it to stop it.</summary>
internal interface IPlayback : IDisposable
{
    bool HasEnded { get; }
    void Change(float volume, float pitch);
}
