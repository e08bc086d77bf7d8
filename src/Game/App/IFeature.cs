using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>
/// Whatever joins the game on top of <see cref="Managers"/>. It needs no line anywhere: the game finds the class, and builds it once
/// with what its constructor asks for. That can be anything in <see cref="Models"/>, <see cref="Managers"/> and the platform's
/// services, the host, and other features. What nobody has is told at the first start.
/// </summary>
public interface IFeature
{
    /// <summary>Managers that it has made itself, such as one for each of two tracks. They count like features.</summary>
    IReadOnlyList<object> Parts => [];

    /// <summary>What <see cref="Init"/> is called in the report of the start. Missing where it takes no time.</summary>
    string? InitPhase => null;

    /// <summary>The catalog and the settings are there; what the player has isn't yet.</summary>
    void Init()
    {
    }

    /// <summary>What <see cref="Load"/> is called in the report of the start. Missing where there is nothing to load.</summary>
    string? LoadPhase => null;

    /// <summary>For calls that take their time. The board waits for it.</summary>
    Task Load() => Task.CompletedTask;

    /// <summary>Everything is there, and the board is about to be shown.</summary>
    void OnSceneLoaded(Router router)
    {
    }

    /// <summary>The player was away from the game, and is back. The server's time has been asked for anew.</summary>
    void OnReturn()
    {
    }
}
