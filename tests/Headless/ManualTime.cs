namespace Kestrane.Engine;

/// <summary>A clock that moves only when it is told to. Unless a start is given, it begins at the present.</summary>
internal sealed class ManualTime(DateTimeOffset? start = null) : TimeProvider
{
    private readonly DateTimeOffset start = start ?? System.GetUtcNow();
    private readonly Lock access = new();
    private readonly List<Timer> timers = [];
    private long now;
    private long slept;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => Interlocked.Read(ref now);
    public override DateTimeOffset GetUtcNow() => start.AddTicks(GetTimestamp() + Interlocked.Read(ref slept));

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        Timer timer = new(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>The calendar goes on, but no timer does.</summary>
    public void Sleep(TimeSpan time) => Interlocked.Add(ref slept, time.Ticks);

    /// <summary>Calls each timer at its time.</summary>
    public void Advance(long ticks)
    {
        long end = now + ticks;
        while (TakeNext(end) is { } timer)
            timer.Call();

        Interlocked.Exchange(ref now, end);
    }

    private Timer? TakeNext(long end)
    {
        lock (access)
        {
            Timer? next = timers.MinBy(timer => timer.Due);
            if (next == null || next.Due > end)
                return null;

            Interlocked.Exchange(ref now, Math.Max(now, next.Due));
            next.Due += next.Period;
            if (next.Period == 0)
                timers.Remove(next);

            return next;
        }
    }

    private sealed class Timer(ManualTime time, TimerCallback callback, object? state) : ITimer
    {
        public long Due;
        public long Period;

        public void Call() => callback(state);

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (time.access)
            {
                time.timers.Remove(this);
                if (dueTime != Timeout.InfiniteTimeSpan)
                {
                    Due = time.GetTimestamp() + dueTime.Ticks;
                    Period = period == Timeout.InfiniteTimeSpan ? 0 : period.Ticks;
                    time.timers.Add(this);
                }
            }

            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
