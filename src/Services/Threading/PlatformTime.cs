namespace Jorn.Threading;

/// <summary>
/// The clock behind all dates, delays and timers of the services. Whoever sets it sets it for itself and for what it starts
/// from then on, so that programs with clocks of their own can run side by side.
/// </summary>
public static class PlatformTime
{
    private static readonly AsyncLocal<TimeProvider?> OWN = new();

    public static TimeProvider Provider
    {
        get => OWN.Value ?? TimeProvider.System;
        set => OWN.Value = value;
    }

    public static DateTime UtcNow => Provider.GetUtcNow().UtcDateTime;

    /// <summary>In the clock's own time zone.</summary>
    public static DateTime LocalNow => DateTime.SpecifyKind(Provider.GetLocalNow().DateTime, DateTimeKind.Local);
}
