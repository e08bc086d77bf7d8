namespace Kestrane.Stage;

/// <summary>A clock for a server that is there before the game whose time it goes by.</summary>
internal sealed class LentTime : TimeProvider
{
    public TimeProvider Source { get; set; } = System;

    public override long TimestampFrequency => Source.TimestampFrequency;
    public override DateTimeOffset GetUtcNow() => Source.GetUtcNow();
    public override long GetTimestamp() => Source.GetTimestamp();

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        Source.CreateTimer(callback, state, dueTime, period);
}
