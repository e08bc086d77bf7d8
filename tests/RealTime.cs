namespace Kestrane;

/// <summary>
/// Waits in real time, for things that a test's clock doesn't move: other programs, the network and the disk. All other tests must use the
/// test's clock, so that they end in the same way on a busy machine.
/// </summary>
internal static class RealTime
{
    /// <summary>Longer than anything takes on the busiest machine. A test that waits longer has found a fault.</summary>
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

    /// <param name="reason">Why the test needs real time, for example because nothing may happen meanwhile.</param>
    public static Task Pass(double seconds, string reason)
    {
        ArgumentException.ThrowIfNullOrEmpty(reason);
        return Task.Delay(TimeSpan.FromSeconds(seconds), TimeProvider.System);
    }
}
