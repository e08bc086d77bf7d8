namespace Kestrane.Engine;

/// <summary>
/// The only source of time. Game time is slowed and stopped by <see cref="Scale"/>, real time never is.
/// Both stand still within a frame. What is awaited here goes on in the next frame, on the game's thread.
/// </summary>
public sealed class Clock
{
    /// <summary>After a hang, or a night with the lid closed, the game goes on where it was instead of leaping ahead.</summary>
    private const long LONGEST_GAME_STEP = TimeSpan.TicksPerSecond / 4;

    private readonly long start;
    private readonly PriorityQueue<Pause, (long Due, long Number)> realPauses = new();
    private readonly PriorityQueue<Pause, (long Due, long Number)> gamePauses = new();
    private long lastPause;

    // Whole ticks, so that sixty frames of a sixtieth are exactly a second.
    private long realTicks;
    private long gameTicks;

    internal Clock(TimeProvider provider)
    {
        Provider = provider;
        start = provider.GetTimestamp();
    }

    /// <summary>Seconds since the start. Double, so that motion stays smooth in a game that is open for days.</summary>
    public double GameTime => gameTicks / (double)TimeSpan.TicksPerSecond;
    public double RealTime => realTicks / (double)TimeSpan.TicksPerSecond;

    /// <summary>Seconds since the last frame. After a longer hang, no more than a quarter of game time.</summary>
    public float GameDelta { get; private set; }
    public float RealDelta { get; private set; }

    /// <summary>1 is normal, 0 stops game time.</summary>
    public float Scale { get; set; } = 1f;

    /// <summary>Calendar and time zone, also for code that knows nothing of the engine.</summary>
    public TimeProvider Provider { get; }

    /// <summary>Game time since the start, in ticks of <see cref="TimeSpan"/>.</summary>
    internal long GameTicks => gameTicks;
    internal long RealTicks => realTicks;

    internal long Frame { get; private set; }

    /// <summary>Real time, in whole milliseconds, the rest cut off. Less than one completes at once.</summary>
    public Task Delay(float seconds, CancellationToken cancellation = default)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);

        long milliseconds = (long)(seconds * 1000f);
        return milliseconds < 1
            ? Task.CompletedTask
            : Wait(realPauses, ReadRealTicks() + (milliseconds * TimeSpan.TicksPerMillisecond), cancellation);
    }

    /// <summary>Game time, checked once a frame.</summary>
    public Task GameDelay(float seconds, CancellationToken cancellation = default) =>
        Wait(gamePauses, gameTicks + ToTicks(seconds), cancellation);

    public Task NextFrame(CancellationToken cancellation = default) => Wait(realPauses, 0, cancellation);

    /// <summary>Looks once a frame. Goes on at once if there is nothing to wait for.</summary>
    public async Task WaitWhile(Func<bool> isGoingOn, CancellationToken cancellation = default)
    {
        while (isGoingOn())
            await NextFrame(cancellation);
    }

    internal static long ToTicks(float seconds) => (long)Math.Round((double)seconds * TimeSpan.TicksPerSecond);

    internal void BeginFrame()
    {
        Frame++;
        long before = realTicks;
        realTicks = ReadRealTicks();
        long step = realTicks - before;
        long gameStep = (long)Math.Round(Math.Min(step, LONGEST_GAME_STEP) * (double)Scale);
        gameTicks += gameStep;
        RealDelta = ToSeconds(step);
        GameDelta = ToSeconds(gameStep);

        EndPauses(realPauses, realTicks);
        EndPauses(gamePauses, gameTicks);
    }

    private static float ToSeconds(long ticks) => (float)(ticks / (double)TimeSpan.TicksPerSecond);

    private static void EndPauses(PriorityQueue<Pause, (long Due, long Number)> pauses, long now)
    {
        while (pauses.TryPeek(out Pause? pause, out (long Due, long Number) when) && when.Due <= now)
        {
            pauses.Dequeue();
            pause.End();
        }
    }

    private long ReadRealTicks() => Provider.GetElapsedTime(start).Ticks;

    private Task Wait(PriorityQueue<Pause, (long Due, long Number)> pauses, long due, CancellationToken cancellation)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);

        Pause pause = new(cancellation);
        pauses.Enqueue(pause, (due, ++lastPause));
        return pause.Task;
    }
}
