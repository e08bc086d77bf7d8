using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Jorn.Events.Observer;
using Jorn.FileSystem;
using Jorn.Serialization;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>
/// Stores events in a folder of files for each user. If all folders together exceed the size limit, the oldest batch of any user is deleted.
/// </summary>
public sealed class UserEventStorage : IUserEventStorage, IDisposable
{
    private readonly Logger log;
    private readonly string baseDir;
    private readonly int eventSizeLimit;
    private readonly IFileSystem fileSystem;
    private readonly IDtoFormatter dtoFormatter;
    private readonly IEventStorageObserver observer;
    private readonly IInternalEventStateTracker eventStateTracker;
    private readonly ILoggerFactory loggerFactory;
    private readonly EventStorageCleanupParams cleanupParams;
    private readonly ISemaphore semaphore = PlatformThreading.CreateSemaphore(1, 1);
    private readonly ConcurrentDictionary<string, EventStorage> storages = [];

    // Users of earlier starts whose storages haven't been opened yet.
    private readonly HashSet<string> closedUsers = [];
    private OwnFolder? folder;
    private long fileSize, storageSize;
    private bool disposed;

    public UserEventStorage(string baseFolder, long fileSize, long storageSize, int eventSizeLimit, IFileSystem fileSystem,
        IDtoFormatter dtoFormatter, IEventStorageObserver observer, IInternalEventStateTracker eventStateTracker,
        ILoggerFactory loggerFactory, EventStorageCleanupParams cleanupParams)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(fileSize, 1);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(storageSize);
        baseDir = baseFolder;
        this.fileSize = fileSize;
        this.storageSize = storageSize;
        this.eventSizeLimit = eventSizeLimit;
        this.fileSystem = fileSystem;
        this.dtoFormatter = dtoFormatter;
        this.observer = observer;
        this.eventStateTracker = eventStateTracker;
        this.loggerFactory = loggerFactory;
        this.cleanupParams = cleanupParams;
        log = loggerFactory.GetLogger(nameof(UserEventStorage));
    }

    public event Action<BatchFileInfo?, JsonLineEventsBatch>? BatchEviction;
    public event Action<BatchFileInfo?>? BatchFull;

    public Task AddAsync(object esEvent, string userId) => Add(userId, storage => storage.AddEventToBatchAsync(esEvent));

    public Task AddManyAsync(IEnumerable<object> esEvents, string userId) =>
        Add(userId, storage => storage.AddEventsToBatchAsync(esEvents));

    public async Task<JsonLineEventsBatch?> GetBatchAsync(string userId) =>
        await Open().ConfigureAwait(false) && storages.TryGetValue(userId, out EventStorage? storage)
            ? await storage.GetBatchAsync().ConfigureAwait(false)
            : null;

    public async Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch)
    {
        if (!await Open().ConfigureAwait(false))
            return null;

        eventStateTracker.InvokeBeforeRemoving(batch);
        if (!storages.TryGetValue(batch.UserId, out EventStorage? storage))
            return null;

        BatchFileInfo? info = await storage.RemoveAsync(batch).ConfigureAwait(false);
        eventStateTracker.InvokeRemovingSuccess(batch);
        return info;
    }

    public async Task<long> GetSizeAsync(string userId) =>
        await Open().ConfigureAwait(false) && storages.TryGetValue(userId, out EventStorage? storage) ? storage.GetSize() : 0;

    public async Task SetSizeLimitsAsync(long fileSize, long storageSize)
    {
        if (!await Open().ConfigureAwait(false))
            return;

        this.fileSize = fileSize;
        this.storageSize = storageSize;
        foreach (EventStorage storage in storages.Values)
            await storage.SetFileSizeLimitAsync(fileSize).ConfigureAwait(false);

        long before = long.MaxValue;
        for (long size = GetTotalSize(); size > storageSize && size < before; size = GetTotalSize())
        {
            before = size;
            if (await GetOldestBatch().ConfigureAwait(false) is not { } batch)
                return;

            if (await RemoveAsync(batch).ConfigureAwait(false) is not { } info)
            {
                observer.InvokeDeleteError("SetSizeLimitsAsync deletedBatchFileInfo == NULL! Check logs.", batch, null);
                return;
            }
            BatchEviction?.Invoke(info, batch);
        }
    }

    public async Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync()
    {
        if (!await Open().ConfigureAwait(false))
            return null;

        Dictionary<string, IReadOnlyDictionary<string, string>> content = [];
        foreach ((string userId, EventStorage storage) in storages)
            content[userId] = await storage.GetStorageContentAsync().ConfigureAwait(false);
        return content;
    }

    /// <summary>Closes the storages. Their files stay for the next start.</summary>
    public void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        semaphore.Dispose();
        foreach (EventStorage storage in storages.Values)
        {
            storage.BatchFull -= OnEventStorageBatchFull;
            storage.Dispose();
        }
        storages.Clear();
        folder?.Dispose();
    }

    private async Task Add(string userId, Func<EventStorage, Task> add, [CallerMemberName] string operation = "")
    {
        if (!await Open(operation).ConfigureAwait(false))
            return;

        await add(await GetOrCreateStorage(userId).ConfigureAwait(false)).ConfigureAwait(false);
        if (GetTotalSize() > storageSize && await GetOldestBatch().ConfigureAwait(false) is { } batch)
            BatchEviction?.Invoke(await RemoveAsync(batch).ConfigureAwait(false), batch);
    }

    /// <summary>Opens the files that earlier starts have left, so that they are sent and counted.</summary>
    /// <returns>False if the storage is disposed, and the operation must not continue.</returns>
    private async Task<bool> Open([CallerMemberName] string operation = "")
    {
        if (disposed)
        {
            log.Trace($"{operation} called in a disposed state. Ignore the call.");
            return false;
        }

        if (folder is not null && closedUsers.Count == 0)
            return true;

        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        if (folder is null)
        {
            OwnFolder own = await OwnFolder.Take(fileSystem, baseDir, log).ConfigureAwait(false);
            closedUsers.UnionWith(fileSystem.EnumerateDirectories(own.Path).Select(path => Path.GetFileName(path)));
            folder = own;

            // The storage was disposed meanwhile, and this folder wasn't released with it.
            if (disposed)
            {
                own.Dispose();
                return false;
            }
        }

        foreach (string userId in closedUsers.ToArray())
        {
            try
            {
                await OpenStorage(userId).ConfigureAwait(false);
            }
            catch (Exception failure)
            {
                log.Error($"The events of {userId} can't be opened. The next call tries it again.", failure);
            }
        }
        return true;
    }

    private async Task<EventStorage> GetOrCreateStorage(string userId)
    {
        if (storages.TryGetValue(userId, out EventStorage? known))
            return known;

        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        return await OpenStorage(userId).ConfigureAwait(false);
    }

    private async Task<EventStorage> OpenStorage(string userId)
    {
        if (storages.TryGetValue(userId, out EventStorage? known))
            return known;

        if (!IsFolderName(userId))
            throw new ArgumentException($"The user id \"{userId}\" can't name a folder.", nameof(userId));

        EventStorage storage = new(
            folder!.Path, userId, fileSize, eventSizeLimit, fileSystem, dtoFormatter, observer, loggerFactory, cleanupParams);
        await storage.InitStorageAsync().ConfigureAwait(false);
        storage.BatchFull += OnEventStorageBatchFull;
        storages[userId] = storage;
        closedUsers.Remove(userId);
        log.Trace($"GetOrCreateStorage created storage for user {userId}");
        return storage;
    }

    /// <summary>Whether the user id names exactly one folder in this place. Some systems change certain names, or use them for devices.</summary>
    private bool IsFolderName(string userId)
    {
        if (userId.Length == 0 || userId.Contains('\\') || userId.IndexOfAny(Path.GetInvalidFileNameChars()) >= 0)
            return false;

        string parent = Path.GetFullPath(folder!.Path);
        return Path.GetFullPath(userId, parent) == Path.Combine(parent, userId) && userId is not ("." or "..");
    }

    private long GetTotalSize() => storages.Values.Sum(storage => storage.GetSize());

    private async Task<JsonLineEventsBatch?> GetOldestBatch()
    {
        JsonLineEventsBatch? oldest = null;
        foreach (EventStorage storage in storages.Values)
        {
            JsonLineEventsBatch? batch = await storage.GetBatchAsync().ConfigureAwait(false);
            if (oldest is null || batch?.DateTime < oldest.DateTime)
                oldest = batch;
        }
        return oldest;
    }

    private void OnEventStorageBatchFull(BatchFileInfo? info) => BatchFull?.Invoke(info);
}
