namespace Kestrane.Engine;

/// <summary>
/// The only source of time. Game time is slowed and stopped by <see cref="Scale"/>, real time never is.
/// Both stand still within a frame. What is awaited here goes on in the next frame, on the game's thread.
/// </summary>
public sealed class Clock
{
    /// <summary>Seconds since the start.</summary>
    public float GameTime { get; }
    public float RealTime { get; }

    /// <summary>Seconds since the last frame.</summary>
    public float GameDelta { get; }
    public float RealDelta { get; }

    /// <summary>1 is normal, 0 stops game time.</summary>
    public float Scale { get; set; }

    /// <summary>Calendar and time zone, also for code that knows nothing of the engine.</summary>
    public TimeProvider Provider { get; }

    /// <summary>Real time, in whole milliseconds, the rest cut off. Less than one completes at once.</summary>
    public Task Delay(float seconds, CancellationToken cancellation = default) => throw null!;

    /// <summary>Game time, checked once a frame.</summary>
    public Task GameDelay(float seconds, CancellationToken cancellation = default) => throw null!;

    public Task NextFrame(CancellationToken cancellation = default) => throw null!;
}
