using System.Collections.Concurrent;
using System.Text;
using Jorn.Serialization;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>Stores one user's events in memory. They are lost when the program ends.</summary>
public sealed class InMemoryEventStorage(string userId, int eventSizeLimit, int batchSize, IDtoFormatter formatter,
    ILoggerFactory loggerFactory, IEventStorageObserver observer) : IEventStorage, IDisposable
{
    private readonly Logger log = loggerFactory.GetLogger(nameof(InMemoryEventStorage));

    // The queue is concurrent because its size is read while batches are added and removed.
    private readonly ConcurrentQueue<InMemoryEventBatch> eventQueue = [];
    private InMemoryEventBatch? current;

    /// <summary>Never raised.</summary>
    public event Action<BatchFileInfo?>? BatchFull { add { } remove { } }

    /// <summary>The number of closed batches.</summary>
    public int EventQueueCount => eventQueue.Count;
    public int OverallBatchesCount => eventQueue.Count + (current is null ? 0 : 1);

    private IEnumerable<InMemoryEventBatch> Batches => current is { } open ? eventQueue.Append(open) : eventQueue;

    public Task AddEventToBatchAsync(object esEvent)
    {
        if (esEvent is null)
            return Refuse();

        string line = formatter.Serialize(esEvent).ReplaceLineEndings(" ").Replace('\t', ' ');
        if (string.IsNullOrWhiteSpace(line))
            return Refuse();
        if (IsTooLong(esEvent, line))
            return Task.CompletedTask;

        current ??= CreateBatch();
        // An event that doesn't fit into an empty batch is too large for any, and is dropped.
        if (current.TryAdd(line) || current.EventsSize == 0)
            return Task.CompletedTask;

        eventQueue.Enqueue(current);
        current = CreateBatch();
        current.TryAdd(line);
        return Task.CompletedTask;
    }

    public async Task AddEventsToBatchAsync(IEnumerable<object> esEvents)
    {
        foreach (object esEvent in esEvents)
            await AddEventToBatchAsync(esEvent).ConfigureAwait(false);
    }

    public Task<JsonLineEventsBatch?> GetBatchAsync()
    {
        bool isLast = eventQueue.Count == 0;

        // The current batch is closed before it is returned, so that no further events are added to it.
        if (isLast && current is { EventsSize: > 0 })
        {
            eventQueue.Enqueue(current);
            current = null;
        }

        return Task.FromResult(eventQueue.TryPeek(out InMemoryEventBatch? batch)
            ? new JsonLineEventsBatch
            {
                UserId = userId,
                DateTime = batch.CreationTimeUtc,
                Events = batch.GetEvents(),
                RequestId = batch.BatchId,
                IsLast = isLast
            }
            : null);
    }

    public Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch)
    {
        if (eventQueue.TryPeek(out InMemoryEventBatch? oldest) && oldest.BatchId != batch.RequestId)
            log.Warn("Batch is not the oldest one");
        return Task.FromResult(eventQueue.TryDequeue(out InMemoryEventBatch? removed)
            ? new BatchFileInfo("", batch.DateTime.ToFileTimeUtc(), removed.BatchId, removed.EventsSize)
            : null);
    }

    public long GetSize() => Batches.Sum(batch => batch.EventsSize);

    /// <summary>Does nothing: the size limit in memory is fixed.</summary>
    public Task SetFileSizeLimitAsync(long fileSizeLimit) => Task.CompletedTask;

    public Task<IReadOnlyDictionary<string, string>> GetStorageContentAsync() =>
        Task.FromResult<IReadOnlyDictionary<string, string>>(
            Batches.ToDictionary(batch => batch.BatchId.ToString(), batch => batch.GetEvents()));

    public void Dispose() => eventQueue.Clear();

    private InMemoryEventBatch CreateBatch() => new(PlatformTime.LocalNow, batchSize);

    private Task Refuse()
    {
        log.Warn("AddEventToBatchAsync - Event is empty or null");
        return Task.CompletedTask;
    }

    private bool IsTooLong(object esEvent, string line)
    {
        int size = Encoding.UTF8.GetByteCount(line);
        if (eventSizeLimit < 1 || size <= eventSizeLimit)
            return false;

        observer.InvokeEventSizeOverLimit(esEvent, line, size, eventSizeLimit);
        return true;
    }
}
