namespace Jorn.Threading;

/// <summary>The runtime's semaphore. When it is disposed, those who still wait get an exception.</summary>
public sealed class MobileSemaphore(int initialCount, int maxCount) : ISemaphore
{
    private readonly SemaphoreSlim semaphore = new(initialCount, maxCount);
    private readonly CancellationTokenSource disposal = new();

    public int CurrentCount => semaphore.CurrentCount;

    public Task<bool> WaitAsync(int millisecondsTimeout, CancellationToken cancellation)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(millisecondsTimeout, -1);
        ObjectDisposedException.ThrowIf(disposal.IsCancellationRequested, this);
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled<bool>(cancellation);

        return semaphore.Wait(0, CancellationToken.None) ? Task.FromResult(true) : Wait(millisecondsTimeout, cancellation);
    }

    public int Release(int releaseCount)
    {
        ObjectDisposedException.ThrowIf(disposal.IsCancellationRequested, this);
        return semaphore.Release(releaseCount);
    }

    // The runtime's semaphore isn't disposed: it has no resources to free, and those who wait would do so for ever.
    public void Dispose() => disposal.Cancel();

    private async Task<bool> Wait(int millisecondsTimeout, CancellationToken cancellation)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(cancellation, disposal.Token);
        try
        {
            return await semaphore.WaitAsync(millisecondsTimeout, end.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            cancellation.ThrowIfCancellationRequested();
            throw new ObjectDisposedException(nameof(MobileSemaphore));
        }
    }
}
