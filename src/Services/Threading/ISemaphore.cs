namespace Jorn.Threading;

/// <summary>An asynchronous semaphore: waiting for a slot doesn't block a thread.</summary>
public interface ISemaphore : IDisposable
{
    int CurrentCount { get; }

    /// <returns>False if the timeout was reached. -1 means no timeout.</returns>
    Task<bool> WaitAsync(int millisecondsTimeout, CancellationToken cancellation);

    /// <returns>The number of slots that were free before.</returns>
    int Release(int releaseCount);
}
