using Vantry;

namespace Jorn.Threading;

/// <summary>A timer that uses the clock of <see cref="PlatformTime"/>.</summary>
public sealed class SystemTimerAdapter : IPlatformTimer
{
    private readonly Lock access = new();
    private bool autoReset = true;
    private double interval;
    private ITimer? timer;

    // Each start creates a new object, so that a late tick of an earlier start can be ignored.
    private object? start;

    public SystemTimerAdapter(double interval, Action elapsed)
    {
        ArgumentNullException.ThrowIfNull(elapsed);
        Elapsed = elapsed;
        this.interval = RoundUp(interval);
    }

    public event Action? Elapsed;

    public bool AutoReset
    {
        get => autoReset;
        set
        {
            autoReset = value;
            Restart();
        }
    }

    public double Interval
    {
        get => interval;
        set
        {
            interval = RoundUp(value);
            Restart();
        }
    }

    public void Start()
    {
        lock (access)
        {
            if (start is not null)
                return;

            start = new object();
            TimeSpan period = TimeSpan.FromMilliseconds(interval);
            timer = PlatformTime.Provider.CreateTimer(Tick, start, period, autoReset ? period : Timeout.InfiniteTimeSpan);
        }
    }

    public void Stop()
    {
        lock (access)
        {
            start = null;
            timer?.Dispose();
        }
    }

    public void Dispose()
    {
        Stop();
        Elapsed = null;
    }

    private static double RoundUp(double milliseconds) => Math.Ceiling(milliseconds) is >= 1 and <= int.MaxValue and var whole
        ? whole
        : throw new ArgumentException($"{milliseconds} ms are no interval.", nameof(milliseconds));

    private void Restart()
    {
        if (start is null)
            return;

        Stop();
        Start();
    }

    private void Tick(object? itsStart)
    {
        lock (access)
        {
            if (itsStart != start)
                return;

            if (!autoReset)
                Stop();
        }

        try
        {
            Elapsed?.Invoke();
        }
        catch (Exception error)
        {
            LogManager.Default.GetLogger(nameof(SystemTimerAdapter)).Error("A tick failed.", error);
        }
    }
}
