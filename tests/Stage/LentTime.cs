namespace Kestrane.Stage;

/// <summary>A clock for a server that is there before the game whose time it goes by. Until then it stands at that time's start.</summary>
internal sealed class LentTime(DateTimeOffset start) : TimeProvider
{
    public TimeProvider? Source { get; set; }

    public override long TimestampFrequency => (Source ?? System).TimestampFrequency;
    public override DateTimeOffset GetUtcNow() => Source?.GetUtcNow() ?? start;
    public override long GetTimestamp() => (Source ?? System).GetTimestamp();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        (Source ?? System).CreateTimer(callback, state, dueTime, period);
}
