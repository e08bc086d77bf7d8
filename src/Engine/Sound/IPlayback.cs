namespace Kestrane.Engine;

/// <summary>One sound that is heard now. Disposing it ends it.</summary>
internal interface IPlayback : IDisposable
{
    bool HasEnded { get; }
    void Change(float volume, float pitch);
}
