namespace Jorn.Events.Storage;

/// <summary>Stores the events of one user until they are sent.</summary>
public interface IEventStorage
{
    /// <summary>Raised when a batch was closed, with null if its data can't be read. The storage is locked during the call.</summary>
    event Action<BatchFileInfo?>? BatchFull;

    Task AddEventToBatchAsync(object esEvent);
    Task AddEventsToBatchAsync(IEnumerable<object> esEvents);

    /// <summary>Returns the oldest batch; null if there is none. The batch stays until it is removed.</summary>
    Task<JsonLineEventsBatch?> GetBatchAsync();
    Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch);

    /// <summary>Returns the size in bytes.</summary>
    long GetSize();
    Task SetFileSizeLimitAsync(long fileSizeLimit);

    /// <summary>Returns the contents of all files, by path.</summary>
    Task<IReadOnlyDictionary<string, string>> GetStorageContentAsync();
}

/// <summary>Stores the events of all users until they are sent.</summary>
public interface IUserEventStorage
{
    /// <summary>Raised when a batch was deleted because the storage was full.</summary>
    event Action<BatchFileInfo?, JsonLineEventsBatch>? BatchEviction;
    event Action<BatchFileInfo?>? BatchFull;

    Task AddAsync(object esEvent, string userId);
    Task AddManyAsync(IEnumerable<object> esEvents, string userId);
    Task<JsonLineEventsBatch?> GetBatchAsync(string userId);
    Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch);
    Task<long> GetSizeAsync(string userId);

    /// <summary>Sets the largest size of a batch and of the whole storage, in bytes.</summary>
    Task SetSizeLimitsAsync(long fileSize, long storageSize);

    /// <summary>Returns the contents of all files, by user and path.</summary>
    Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync();
}
