using System.Collections.Concurrent;
using Jorn.Events.Observer;
using Jorn.Serialization;

namespace Jorn.Events.Storage;

/// <summary>Stores the events of all users in memory, for hosts that can't write files.</summary>
public sealed class InMemoryUserEventStorage(int eventSizeLimit, int batchSize, IDtoFormatter formatter,
    Func<ILoggerFactory> loggerFactory, Func<IEventStorageObserver> observer, Func<IInternalEventStateTracker> eventStateTracker)
    : IUserEventStorage, IDisposable
{
    private readonly Lazy<ILoggerFactory> loggerFactory = new(loggerFactory);
    private readonly Lazy<IEventStorageObserver> observer = new(observer);
    private readonly Lazy<IInternalEventStateTracker> eventStateTracker = new(eventStateTracker);
    private readonly ConcurrentDictionary<string, SyncEventStorageDecorator> storages = [];

    /// <summary>Never raised, and neither is <see cref="BatchFull"/>.</summary>
    public event Action<BatchFileInfo?, JsonLineEventsBatch>? BatchEviction { add { } remove { } }
    public event Action<BatchFileInfo?>? BatchFull { add { } remove { } }

    public Task AddAsync(object esEvent, string userId) => GetOrCreate(userId).AddEventToBatchAsync(esEvent);
    public Task AddManyAsync(IEnumerable<object> esEvents, string userId) =>
        GetOrCreate(userId).AddEventsToBatchAsync(esEvents);

    public Task<JsonLineEventsBatch?> GetBatchAsync(string userId) =>
        storages.GetValueOrDefault(userId)?.GetBatchAsync() ?? Task.FromResult<JsonLineEventsBatch?>(null);

    public async Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch)
    {
        eventStateTracker.Value.InvokeBeforeRemoving(batch);
        if (!storages.TryGetValue(batch.UserId, out SyncEventStorageDecorator? storage))
            return null;

        BatchFileInfo? info = await storage.RemoveAsync(batch).ConfigureAwait(false);
        eventStateTracker.Value.InvokeRemovingSuccess(batch);
        return info;
    }

    public Task<long> GetSizeAsync(string userId) => Task.FromResult(storages.GetValueOrDefault(userId)?.GetSize() ?? 0);

    public Task SetSizeLimitsAsync(long fileSize, long storageSize) =>
        Task.WhenAll(storages.Values.Select(storage => storage.SetFileSizeLimitAsync(fileSize)));

    public async Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync()
    {
        Dictionary<string, IReadOnlyDictionary<string, string>> content = [];
        foreach ((string userId, SyncEventStorageDecorator storage) in storages)
            content[userId] = await storage.GetStorageContentAsync().ConfigureAwait(false);
        return content;
    }

    public void Dispose()
    {
        foreach (SyncEventStorageDecorator storage in storages.Values)
            storage.Dispose();
    }

    private SyncEventStorageDecorator GetOrCreate(string userId) => storages.GetOrAdd(userId, id => new SyncEventStorageDecorator(
        new InMemoryEventStorage(id, eventSizeLimit, batchSize, formatter, loggerFactory.Value, observer.Value)));
}
