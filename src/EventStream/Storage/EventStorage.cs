using System.Buffers;
using System.Globalization;
using System.Text;
using Jorn.FileSystem;
using Jorn.Serialization;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Storage;

/// <summary>
/// Stores one user's events in files, one event on each line. Events are added to the current file. When it is full, it is renamed and
/// becomes a batch, which is kept until it has been sent.
/// </summary>
public sealed class EventStorage : IEventStorage, IDisposable
{
    private const string CURRENT = "current";
    private const string BATCH = "batch_";

    private static readonly long lastFileTime = DateTime.MaxValue.ToFileTimeUtc();

    private static ReadOnlySpan<byte> LINE_END => "\n"u8;

    private readonly Logger log;
    private readonly string userId, basePath;
    private readonly int eventSizeLimit;
    private readonly ISemaphore semaphore = PlatformThreading.CreateSemaphore(1, 1);
    private readonly IFileSystem fileSystem;
    private readonly IDtoFormatter dtoFormatter;
    private readonly IEventStorageObserver observer;
    private readonly EventStorageCleanupParams cleanupParams;
    private readonly BatchFileInfoCache batchFilesInfo = new();
    private readonly ArrayBufferWriter<byte> pending = new(1024);
    private long fileSizeLimit;
    private LineFile current;

    public EventStorage(string baseFolder, string userId, long fileSizeLimit, int eventSizeLimit, IFileSystem fileSystem,
        IDtoFormatter dtoFormatter, IEventStorageObserver observer, ILoggerFactory loggerFactory, EventStorageCleanupParams cleanupParams)
    {
        this.userId = userId;
        this.fileSizeLimit = fileSizeLimit;
        this.eventSizeLimit = eventSizeLimit;
        this.fileSystem = fileSystem;
        this.dtoFormatter = dtoFormatter;
        this.observer = observer;
        this.cleanupParams = cleanupParams;
        basePath = Path.Combine(baseFolder, userId);
        log = loggerFactory.GetLogger(nameof(EventStorage));
        current = NewCurrentFile();
    }

    public event Action<BatchFileInfo?>? BatchFull;

    /// <summary>Reads the files that earlier starts have left. Must be called before all other methods.</summary>
    public async Task InitStorageAsync()
    {
        log.Trace($"InitStorageAsync executing in {basePath}.");
        if (fileSystem.DirectoryExists(basePath))
            await ReadStorage().ConfigureAwait(false);
        else
            await fileSystem.CreateDirectoryAsync(basePath).ConfigureAwait(false);
        current.Measure();
        await current.CloseBrokenLine().ConfigureAwait(false);
    }

    public async Task AddEventToBatchAsync(object esEvent)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        try
        {
            if (GetLine(esEvent) is not var (line, size))
                return;

            if (current.Size >= 1 && current.Size + size > fileSizeLimit)
                await MoveCurrentEventsIntoBatch().ConfigureAwait(false);
            pending.ResetWrittenCount();
            Encoding.UTF8.GetBytes(line, pending);
            await WritePending().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Error("AddEventToBatchAsync cant write to file", failure);
            throw;
        }
    }

    /// <summary>Stores events, with as few writes as the batch size allows. An event that can't be written is skipped.</summary>
    public async Task AddEventsToBatchAsync(IEnumerable<object> esEvents)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        try
        {
            pending.ResetWrittenCount();
            foreach (object esEvent in esEvents)
            {
                if (TryGetLine(esEvent) is not var (line, size))
                    continue;

                if (current.Size >= 1 && pending.WrittenCount >= 1 && current.Size + pending.WrittenCount > fileSizeLimit)
                    await MoveCurrentEventsIntoBatch().ConfigureAwait(false);

                if (pending.WrittenCount >= 1 && current.Size + pending.WrittenCount + size > fileSizeLimit)
                    await WritePending().ConfigureAwait(false);
                else if (pending.WrittenCount >= 1)
                    pending.Write(LINE_END);
                Encoding.UTF8.GetBytes(line, pending);
            }

            if (pending.WrittenCount >= 1)
                await WritePending().ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Error("AddEventsToBatchAsync cant write to file", failure);
            throw;
        }
    }

    public async Task<JsonLineEventsBatch?> GetBatchAsync()
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        log.Trace($"GetBatchAsync trying to get oldest batch. _batchFilesInfo = {batchFilesInfo}");
        bool isLast = batchFilesInfo.IsEmpty && current.Size >= 1;
        if (isLast)
            await MoveCurrentEventsIntoBatch().ConfigureAwait(false);

        while (batchFilesInfo.GetOldest() is { } info)
        {
            log.Trace($"GetBatchAsync got oldest. batchFileInfo = {info}");
            string? events = await ReadEventsWithRetry(info).ConfigureAwait(false);
            if (!string.IsNullOrWhiteSpace(events))
            {
                return new JsonLineEventsBatch
                {
                    UserId = userId,
                    Events = events,
                    DateTime = info.CreationDateTime,
                    RequestId = info.Guid,
                    IsLast = isLast
                };
            }

            log.Error($"GetBatchAsync trying to return batch with empty events. Remove and skip! batchFileInfo = {info}");
            await TryDeleteFileAsync(info.Path).ConfigureAwait(false);
            batchFilesInfo.Remove(info.Guid);
        }
        return null;
    }

    public async Task<BatchFileInfo?> RemoveAsync(JsonLineEventsBatch batch)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        string path = GetBatchPath(batch.RequestId, batch.DateTime.ToFileTimeUtc());
        log.Trace($"RemoveAsync {path}");
        try
        {
            await fileSystem.DeleteFileAsync(path).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            const string MESSAGE = "Could not remove batch from disc.";
            observer.InvokeDeleteError(MESSAGE, batch, failure);
            log.Warn(MESSAGE, failure);
        }
        ReportIfExists(path);

        BatchFileInfo? info = batchFilesInfo.Remove(batch.RequestId);
        if (info is null)
            log.Warn($"RemoveAsync {batch.RequestId} not found in cache!");
        return info;
    }

    public long GetSize() => current.Size + batchFilesInfo.Size;

    public async Task SetFileSizeLimitAsync(long fileSizeLimit)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        this.fileSizeLimit = fileSizeLimit;
        current.Measure();
        if (current.Size > fileSizeLimit)
            await MoveCurrentEventsIntoBatch().ConfigureAwait(false);
    }

    public async Task<IReadOnlyDictionary<string, string>> GetStorageContentAsync()
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        Dictionary<string, string> content = [];
        try
        {
            foreach (string path in fileSystem.EnumerateFiles(basePath))
                content.Add(path, await fileSystem.ReadAllTextAsync(path).ConfigureAwait(false));
        }
        catch (Exception failure)
        {
            log.Error("GetStorageContentAsync Cant read data!", failure);
        }
        return content;
    }

    public void Dispose() => semaphore.Dispose();

    internal static string GetBatchName(Guid guid, long fileTime) =>
        string.Create(CultureInfo.InvariantCulture, $"{BATCH}{guid}_{fileTime}");

    private LineFile NewCurrentFile() => new(fileSystem, Path.Combine(basePath, $"{CURRENT}_{Guid.NewGuid()}"), log);
    private string GetBatchPath(Guid guid, long fileTime) => Path.Combine(basePath, GetBatchName(guid, fileTime));

    private async Task ReadStorage()
    {
        foreach (string path in fileSystem.EnumerateFiles(basePath, $"{BATCH}*"))
        {
            BatchFileInfo? info = CreateBatchFileInfo(path);
            (string? fault, bool isRemoved) = info switch
            {
                null => ($"cant create batchFileInfo from {path}!", cleanupParams.RemoveBadFilesOnInit),
                { Size: 0 } => ($"got zero-size batch file {info}.", cleanupParams.RemoveZeroSizeBatchesOnInit),
                _ when cleanupParams.RemoveOldBatchesOnInit && IsTooOld(info) => ($"got old batch file {info}.", true),
                _ => (null, false)
            };
            if (fault is null)
            {
                batchFilesInfo.Add(info!);
                continue;
            }

            log.Warn($"ReadStorageBatches {fault} {(isRemoved ? "Trying to delete." : "Skip.")}");
            if (isRemoved)
                await TryDeleteFileAsync(path).ConfigureAwait(false);
        }

        string[] currents = [.. fileSystem.EnumerateFiles(basePath, $"{CURRENT}*")];
        if (currents.Length > 0)
            current = new LineFile(fileSystem, currents[0], log);
        if (currents.Length > 1)
            log.Warn($"ReadStorage found multiple `current` files! Names: {string.Join(", ", currents)}");
    }

    private bool IsTooOld(BatchFileInfo info) => PlatformTime.UtcNow - info.CreationDateTime > cleanupParams.BatchLifetime;

    /// <summary>Returns the data in the file's name; null if the name isn't valid.</summary>
    private BatchFileInfo? CreateBatchFileInfo(string path)
    {
        if (Path.GetFileNameWithoutExtension(path).Split('_') is [_, var id, var time])
        {
            if (!Guid.TryParse(id, out Guid guid))
                ReportUnreadable($"Could not get batch guid from {path} file.", path);
            if (guid != Guid.Empty && long.TryParse(time, NumberStyles.Integer, CultureInfo.InvariantCulture, out long creationTime) &&
                creationTime >= 0 && creationTime <= lastFileTime)
                return new BatchFileInfo(path, creationTime, guid, SizeOf(path));
        }

        ReportUnreadable($"Could not read batch file info from {path} file.", path);
        return null;
    }

    /// <summary>Returns 0 for a file whose size can't be read. It may have just been removed, and mustn't stop the others.</summary>
    private long SizeOf(string path)
    {
        try
        {
            return fileSystem.FileSize(path);
        }
        catch (FileSystemIOException failure)
        {
            ReportUnreadable($"Could not read file name from filepath {path}", path, failure);
            return 0;
        }
    }

    private void ReportUnreadable(string message, string path, Exception? failure = null)
    {
        observer.InvokeReadError(message, path, failure);
        log.Warn(message);
    }

    private (string Line, int Size)? TryGetLine(object esEvent)
    {
        try
        {
            return GetLine(esEvent);
        }
        catch (Exception failure)
        {
            log.Error("AddEventsToBatchAsync An event can't be written and is lost.", failure);
            return null;
        }
    }

    /// <summary>Converts an event to a line, and returns it with its size. Returns null if there is nothing to store.</summary>
    private (string Line, int Size)? GetLine(object esEvent)
    {
        string line = dtoFormatter.ToLine(esEvent);
        if (string.IsNullOrWhiteSpace(line))
        {
            log.Warn($"An event without any text, looks like bad object passed! obj = {esEvent}");
            return null;
        }

        int size = Encoding.UTF8.GetByteCount(line);
        if (eventSizeLimit < 1 || size <= eventSizeLimit)
            return (line, size);

        observer.InvokeEventSizeOverLimit(esEvent, line, size, eventSizeLimit);
        return null;
    }

    private async Task WritePending()
    {
        pending.Write(LINE_END);
        byte[] data = pending.WrittenSpan.ToArray();
        pending.ResetWrittenCount();
        log.Trace($"WriteToFile saving data to file. Filepath = {current.Path}, data = {Encoding.UTF8.GetString(data)}");
        try
        {
            await current.Append(data).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            const string MESSAGE = "Could not write event to disc.";
            observer.InvokeWriteError(MESSAGE, Encoding.UTF8.GetString(data), current.Path, failure);
            log.Error($"WriteToFile {MESSAGE}", failure);
            throw;
        }

        if (current.Size > fileSizeLimit)
            await MoveCurrentEventsIntoBatch().ConfigureAwait(false);
    }

    private async Task MoveCurrentEventsIntoBatch()
    {
        if (!fileSystem.FileExists(current.Path))
        {
            log.Warn($"MoveCurrentEventsIntoBatch current file does not exist. Path = {current.Path}, but size = {current.Size}");
            return;
        }

        var guid = Guid.NewGuid();
        long time = PlatformTime.UtcNow.ToFileTimeUtc();
        string batchPath = GetBatchPath(guid, time);
        log.Trace($"MoveCurrentEventsIntoBatch trying move {current.Path} to {batchPath}");
        try
        {
            await fileSystem.MoveFileAsync(current.Path, batchPath).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            const string MESSAGE = "Could not move current events into batch!";
            observer.InvokeMoveError(MESSAGE, current.Path, batchPath, failure);
            log.Error($"MoveCurrentEventsIntoBatch {MESSAGE}", failure);
            throw;
        }

        BatchFileInfo info = new(batchPath, time, guid, current.Size);
        batchFilesInfo.Add(info);
        current = NewCurrentFile();
        BatchFull?.Invoke(info);
    }

    /// <summary>Returns the batch's events; null if the file is missing or can't be read.</summary>
    private async Task<string?> ReadEventsWithRetry(BatchFileInfo info)
    {
        if (!fileSystem.FileExists(info.Path))
        {
            log.Warn($"ReadEventsWithRetry file does not exist. info = {info}");
            return null;
        }

        try
        {
            return await Tries.Run(() => fileSystem.ReadAllTextAsync(info.Path), (tries, failure) =>
            {
                string message = $"Could not read events from {tries} tries.";
                observer.InvokeReadError(message, info.Path, failure);
                log.Warn(message, failure);
            }).ConfigureAwait(false);
        }
        catch (Exception)
        {
            // Each attempt has already been reported.
            return null;
        }
    }

    private async Task TryDeleteFileAsync(string path)
    {
        log.Trace($"TryDeleteFileAsync {path}");
        try
        {
            await fileSystem.DeleteFileAsync(path).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Warn($"TryDeleteFileAsync Could not remove file {path} from disc.", failure);
        }
        ReportIfExists(path);
    }

    private void ReportIfExists(string path)
    {
        if (fileSystem.FileExists(path))
            observer.InvokeFileExistsAfterDelete(path);
    }
}
