namespace Jorn.Threading;

/// <summary>An asynchronous semaphore: waiting for a slot doesn't block a thread.</summary>
public interface ISemaphore : IDisposable
{
    int CurrentCount { get; }

    /// <returns>False when the time ran out first. -1 waits without end.</returns>
    Task<bool> WaitAsync(int millisecondsTimeout, CancellationToken cancellation);

    /// <returns>How many slots were free before.</returns>
    int Release(int releaseCount);
}
