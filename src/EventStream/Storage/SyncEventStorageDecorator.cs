using Jorn.Threading;

namespace Jorn.Events.Storage;

/// <summary>Runs the operations of a storage one at a time.</summary>
public sealed class SyncEventStorageDecorator(IEventStorage storage) : IEventStorage, IDisposable
{
    private readonly ISemaphore semaphore = PlatformThreading.CreateSemaphore(1, 1);

    /// <summary>Never raised: the inner storage closes its batches silently.</summary>
    public event Action<BatchFileInfo?>? BatchFull { add { } remove { } }

    public Task AddEventToBatchAsync(object esEvent) => Run(() => storage.AddEventToBatchAsync(esEvent));
    public Task AddEventsToBatchAsync(IEnumerable<object> esEvents) => Run(() => storage.AddEventsToBatchAsync(esEvents));
    public Task<JsonLineEventsBatch?> GetBatchAsync() => Run(storage.GetBatchAsync);
    public Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch) => Run(() => storage.RemoveAsync(batch));
    public long GetSize() => storage.GetSize();
    public Task SetFileSizeLimitAsync(long fileSizeLimit) => Run(() => storage.SetFileSizeLimitAsync(fileSizeLimit));
    public Task<IReadOnlyDictionary<string, string>> GetStorageContentAsync() => Run(storage.GetStorageContentAsync);

    public void Dispose()
    {
        semaphore.Dispose();
        (storage as IDisposable)?.Dispose();
    }

    private async Task Run(Func<Task> operation)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        await operation().ConfigureAwait(false);
    }

    private async Task<T> Run<T>(Func<Task<T>> operation)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        return await operation().ConfigureAwait(false);
    }
}
