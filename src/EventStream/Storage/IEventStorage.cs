namespace Jorn.Events.Storage;

/// <summary>Keeps the events of one user until they are sent.</summary>
public interface IEventStorage
{
    /// <summary>A batch was closed; null when it can't be described. The storage is locked meanwhile.</summary>
    event Action<BatchFileInfo?>? BatchFull;

    Task AddEventToBatchAsync(object esEvent);
    Task AddEventsToBatchAsync(IEnumerable<object> esEvents);

    /// <summary>The oldest batch, or null. It stays until it is removed.</summary>
    Task<JsonLineEventsBatch?> GetBatchAsync();
    Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch);

    /// <summary>In bytes.</summary>
    long GetSize();
    Task SetFileSizeLimitAsync(long fileSizeLimit);

    /// <summary>The contents of all files, by path.</summary>
    Task<IReadOnlyDictionary<string, string>> GetStorageContentAsync();
}

/// <summary>Keeps the events of all users until they are sent.</summary>
public interface IUserEventStorage
{
    /// <summary>A batch was dropped to make room.</summary>
    event Action<BatchFileInfo?, JsonLineEventsBatch>? BatchEviction;
    event Action<BatchFileInfo?>? BatchFull;

    Task AddAsync(object esEvent, string userId);
    Task AddManyAsync(IEnumerable<object> esEvents, string userId);
    Task<JsonLineEventsBatch?> GetBatchAsync(string userId);
    Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch);
    Task<long> GetSizeAsync(string userId);

    /// <summary>The sizes of a batch and of everything together, in bytes.</summary>
    Task SetSizeLimitsAsync(long fileSize, long storageSize);

    /// <summary>The contents of all files, by user and path.</summary>
    Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync();
}
