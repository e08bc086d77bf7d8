/*
 * Supplies SystemTimerAdapter as the timer and MobileSemaphore as the semaphore, a new one for
 * each call.
 */
namespace Jorn.Threading;

public sealed class MobilePlatformThreading : IPlatformThreading
{
    public IPlatformTimer CreateTimer(double interval, Action elapsed) => new SystemTimerAdapter(interval, elapsed);
    public ISemaphore CreateSemaphore(int initialCount, int maxCount) => new MobileSemaphore(initialCount, maxCount);
}
