namespace Jorn.Threading;

/// <summary>Creates the platform's timers and semaphores.</summary>
public static class PlatformThreading
{
    private static readonly IPlatformThreading PlatformThreadingImpl = new MobilePlatformThreading();

    /// <summary>Creates a timer that isn't started yet. Its subscribers run on pool threads.</summary>
    /// <param name="interval">In milliseconds, rounded up to a whole number.</param>
    public static IPlatformTimer CreateTimer(double interval, Action elapsed) =>
        PlatformThreadingImpl.CreateTimer(interval, elapsed);

    public static ISemaphore CreateSemaphore(int initialCount, int maxCount) =>
        PlatformThreadingImpl.CreateSemaphore(initialCount, maxCount);
}
