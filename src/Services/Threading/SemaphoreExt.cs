namespace Jorn.Threading;

public static class SemaphoreExt
{
    public static Task WaitAsync(this ISemaphore semaphore) => semaphore.WaitAsync(-1, CancellationToken.None);

    public static Task WaitAsync(this ISemaphore semaphore, CancellationToken cancellation) =>
        semaphore.WaitAsync(-1, cancellation);

    public static Task<bool> WaitAsync(this ISemaphore semaphore, int millisecondsTimeout) =>
        semaphore.WaitAsync(millisecondsTimeout, CancellationToken.None);

    public static Task<bool> WaitAsync(this ISemaphore semaphore, TimeSpan timeout) =>
        semaphore.WaitAsync((int)Math.Clamp(timeout.TotalMilliseconds, int.MinValue, int.MaxValue));

    public static int Release(this ISemaphore semaphore) => semaphore.Release(1);

    /// <summary>Takes a slot until the result is disposed.</summary>
    public static async Task<Slot> EnterAsync(this ISemaphore semaphore, CancellationToken cancellation = default)
    {
        await semaphore.WaitAsync(cancellation).ConfigureAwait(false);
        return new Slot(semaphore);
    }

    public readonly struct Slot(ISemaphore semaphore) : IDisposable
    {
        public void Dispose()
        {
            try
            {
                semaphore.Release();
            }
            catch (ObjectDisposedException)
            {
                // The semaphore was disposed while the slot was in use, so there is nothing to release.
            }
        }
    }
}
