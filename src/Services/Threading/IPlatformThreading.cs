/*
 * Lets callers get timers and semaphores without naming the platform's classes.
 */
namespace Jorn.Threading;

/// <summary>Makes timers and semaphores.</summary>
public interface IPlatformThreading
{
    IPlatformTimer CreateTimer(double interval, Action elapsed);
    ISemaphore CreateSemaphore(int initialCount, int maxCount);
}
