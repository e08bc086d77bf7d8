using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>
/// A part of the game on top of <see cref="Managers"/>. It needs no registration: the game finds the class and creates one instance. The constructor
/// can ask for anything in <see cref="Models"/>, <see cref="Managers"/> and the platform's services, for the host, and for other features. The first
/// start reports a parameter that can't be resolved.
/// </summary>
public interface IFeature
{
    /// <summary>Managers that this feature has created, such as one for each of two tracks. They are treated like features.</summary>
    IReadOnlyList<object> Parts => [];

    /// <summary>The name of <see cref="Init"/> in the report of the start. Null when it takes no time.</summary>
    string? InitPhase => null;

    /// <summary>Called when the catalog and the settings are loaded, but not the player's data.</summary>
    void Init()
    {
    }

    /// <summary>The name of <see cref="Load"/> in the report of the start. Null when there is nothing to load.</summary>
    string? LoadPhase => null;

    /// <summary>
    /// Loads data from the server. The board waits for it. After a failure, the game starts without them and calls this again until it succeeds.
    /// </summary>
    Task Load() => Task.CompletedTask;

    /// <summary>Called when everything is loaded and the board is about to be shown.</summary>
    void OnSceneLoaded(Router router)
    {
    }

    /// <summary>Called when the game returns from the background, after the server's time was read again.</summary>
    void OnReturn()
    {
    }
}
