namespace Kestrane.Stage;

/// <summary>The clock of a server that uses the time of a game. Without a game, it stands still.</summary>
internal sealed class LentTime(DateTimeOffset start) : TimeProvider
{
    private DateTimeOffset time = start;

    public TimeProvider? Source { get; set; }

    public override long TimestampFrequency => (Source ?? System).TimestampFrequency;

    /// <summary>Stops the clock at a time, until the next game sets its own clock.</summary>
    public void StandAt(DateTimeOffset time) => (this.time, Source) = (time, null);

    public override DateTimeOffset GetUtcNow() => Source?.GetUtcNow() ?? time;
    public override long GetTimestamp() => (Source ?? System).GetTimestamp();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        (Source ?? System).CreateTimer(callback, state, dueTime, period);
}
