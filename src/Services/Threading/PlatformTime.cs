namespace Jorn.Threading;

/// <summary>
/// The clock for all dates, delays and timers of the services. Setting it affects the current asynchronous flow and everything that is
/// started from it afterwards, so several programs with different clocks can run in one process.
/// </summary>
public static class PlatformTime
{
    private static readonly AsyncLocal<TimeProvider?> own = new();

    public static TimeProvider Provider
    {
        get => own.Value ?? TimeProvider.System;
        set => own.Value = value;
    }

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;

    /// <summary>The current time in the clock's own time zone.</summary>
    public static DateTime LocalNow => DateTime.SpecifyKind(Provider.GetLocalNow().DateTime, DateTimeKind.Local);
}
