namespace Kestrane;

/// <summary>
/// For what no test's clock moves: other programs, the network and the disk. All other tests finish at the same moment of their own
/// clock, however busy the machine is.
/// </summary>
internal static class RealTime
{
    /// <summary>More than the busiest machine needs: only what is broken takes so long.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private static readonly TimeSpan pause = TimeSpan.FromMilliseconds(2);

    public static async Task Until(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (long start = TimeProvider.System.GetTimestamp(); !condition(); await Task.Delay(pause, TimeProvider.System))
        {
            if (TimeProvider.System.GetElapsedTime(start) > Patience)
                throw new TimeoutException($"After {Patience.TotalSeconds} s this is still not true: {what}");
        }
    }

    /// <param name="reason">Why the test can't do without, such as that nothing may happen meanwhile.</param>
    public static Task Pass(double seconds, string reason)
    {
        ArgumentException.ThrowIfNullOrEmpty(reason);
        return Task.Delay(TimeSpan.FromSeconds(seconds), TimeProvider.System);
    }
}
