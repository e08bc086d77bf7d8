/*
 * Gathers the reports of the batch sender, the user event storage and the storage observer into
 * the events of one object. The constructor subscribes one handler to each source event and
 * Dispose removes the same handlers, so until then the sources keep this object reachable. A
 * handler writes its log entry before it raises the public event, so the entry exists even if a
 * subscriber throws. Sending progress, send failures and evictions are traced, while broken
 * batches and storage errors are warnings. The two query methods only forward to the user event
 * storage.
 */
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.Serialization;
using Vantry;

namespace Jorn.Events.Observer;

/// <summary>Reports everything that happens to stored events.</summary>
public interface IJornEventStreamObserver : IDisposable
{
    event Action<BatchFileInfo, JsonLineEventsBatch>? BatchEviction;
    event Action<BatchFileInfo>? BatchFull;
    event Action<string, JsonLineEventsBatch, Exception?>? DeleteError;
    event Action<string, string, string, Exception?>? MoveError;
    event Action<string>? FileExistsAfterDelete;
    event Action<string, string, Exception?>? ReadError;
    event Action<JornEventStreamSendFailedDto>? SendFailed;
    event Action<string, string, Exception?>? WriteError;
    event Action? AuthorisedSendFinished;
    event Action? UnAuthorisedSendFinished;
    event Action<JsonLineEventsBatch>? BatchSent;
    event Action<object, string, int, int>? EventSizeOverLimit;
    event Action<JsonLineEventsBatch, string>? BrokenBatch;

    Task<long> GetCurrentUserStorageSizeAsync();

    /// <summary>Returns the contents of all files, by user and path.</summary>
    Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync();
}

/// <summary>Logs each report and passes it on. Exceptions are logged as texts only, because their data may contain secrets.</summary>
public sealed class JornEventStreamObserver : IJornEventStreamObserver
{
    private const int SHOWN_CHARACTERS = 64;
    /// <summary>
    /// Sent batches are shown at greater length than others: the formatter is given 4096 for them
    /// instead of the usual 64.
    /// </summary>
    private const int SHOWN_CHARACTERS_WHEN_SENT = 4096;

    private readonly Logger log;
    /// <summary>
    /// The sender is kept only so that Dispose can detach from it, as is eventStorageObserver. The
    /// user event storage also answers the queries.
    /// </summary>
    private readonly IBatchSender sender;
    private readonly IUserEventStorage userEventStorage;
    private readonly IUserIdProvider userIdProvider;
    private readonly IDtoFormatter dtoFormatter;
    private readonly IEventStorageObserver eventStorageObserver;

    public JornEventStreamObserver(IBatchSender sender, IUserEventStorage userEventStorage, IUserIdProvider userIdProvider,
        IDtoFormatter dtoFormatter, IEventStorageObserver eventStorageObserver, ILoggerFactory loggerFactory)
    {
        // These checks come before the first subscription, so a null found here leaves no handler
        // behind on a source.
        ArgumentNullException.ThrowIfNull(sender);
        ArgumentNullException.ThrowIfNull(userEventStorage);
        ArgumentNullException.ThrowIfNull(userIdProvider);
        this.sender = sender;
        this.userEventStorage = userEventStorage;
        this.userIdProvider = userIdProvider;
        this.dtoFormatter = dtoFormatter;
        this.eventStorageObserver = eventStorageObserver;
        log = loggerFactory.GetLogger(nameof(JornEventStreamObserver));

        // Subscribing comes after the fields are set, because a source may report at once and the
        // handlers need the log and the formatter. Named methods are used so that Dispose can
        // remove them: a delegate made again from the same method and object equals the first one.
        // Each line added here needs its counterpart there.
        sender.SendFailed += OnSendFailed;
        sender.AuthorisedSendFinished += OnAuthorisedSendFinished;
        sender.UnAuthorisedSendFinished += OnUnAuthorisedSendFinished;
        sender.BatchSent += OnBatchSent;
        sender.BrokenBatch += OnBrokenBatch;
        userEventStorage.BatchEviction += OnBatchEviction;
        userEventStorage.BatchFull += OnBatchFull;
        eventStorageObserver.ReadError += OnReadError;
        eventStorageObserver.WriteError += OnWriteError;
        eventStorageObserver.DeleteError += OnDeleteError;
        eventStorageObserver.MoveError += OnMoveError;
        eventStorageObserver.FileExistsAfterDelete += OnFileExistsAfterDelete;
        eventStorageObserver.EventSizeOverLimit += OnEventSizeOverLimit;
    }

    /// <summary>
    /// These events are raised synchronously by the handlers below, on the thread of the source
    /// that reports, so a slow subscriber holds up that source.
    /// </summary>
    public event Action<JornEventStreamSendFailedDto>? SendFailed;
    public event Action<BatchFileInfo, JsonLineEventsBatch>? BatchEviction;
    public event Action<BatchFileInfo>? BatchFull;
    public event Action<string, string, Exception?>? ReadError;
    public event Action<string, string, Exception?>? WriteError;
    public event Action<string, JsonLineEventsBatch, Exception?>? DeleteError;
    public event Action<string, string, string, Exception?>? MoveError;
    public event Action<string>? FileExistsAfterDelete;
    public event Action? AuthorisedSendFinished;
    public event Action? UnAuthorisedSendFinished;
    public event Action<JsonLineEventsBatch>? BatchSent;
    public event Action<object, string, int, int>? EventSizeOverLimit;
    public event Action<JsonLineEventsBatch, string>? BrokenBatch;

    /// <summary>
    /// The user id is fetched anew at each call, so the result follows whichever user the provider
    /// returns at that time. A null id is replaced by UserIdNullConst.NullUserId before the storage
    /// is asked.
    /// </summary>
    public Task<long> GetCurrentUserStorageSizeAsync() =>
        userEventStorage.GetSizeAsync(userIdProvider.GetUserId() ?? UserIdNullConst.NullUserId);

    /// <summary>
    /// The storage's result is passed on unchanged, so callers must be ready for null.
    /// </summary>
    public Task<IReadOnlyDictionary<string, IReadOnlyDictionary<string, string>>?> GetStorageContentAsync() =>
        userEventStorage.GetStorageContentAsync();

    /// <summary>
    /// Only detaches the handlers; the sender and the storages are not disposed. Removing a handler
    /// that is no longer attached does nothing, so a second call has no further effect. A report
    /// already under way on another thread may still arrive after this returns.
    /// </summary>
    public void Dispose()
    {
        sender.SendFailed -= OnSendFailed;
        sender.AuthorisedSendFinished -= OnAuthorisedSendFinished;
        sender.UnAuthorisedSendFinished -= OnUnAuthorisedSendFinished;
        sender.BatchSent -= OnBatchSent;
        sender.BrokenBatch -= OnBrokenBatch;
        userEventStorage.BatchEviction -= OnBatchEviction;
        userEventStorage.BatchFull -= OnBatchFull;
        eventStorageObserver.ReadError -= OnReadError;
        eventStorageObserver.WriteError -= OnWriteError;
        eventStorageObserver.DeleteError -= OnDeleteError;
        eventStorageObserver.MoveError -= OnMoveError;
        eventStorageObserver.FileExistsAfterDelete -= OnFileExistsAfterDelete;
        eventStorageObserver.EventSizeOverLimit -= OnEventSizeOverLimit;
    }

    /// <summary>
    /// Turns a batch into text for the log, with the length handed to the formatter. Callers that
    /// give no length get 64. The batch may be null, and that case too is left to the formatter.
    /// </summary>
    private static string Show(JsonLineEventsBatch? batch, int length = SHOWN_CHARACTERS) =>
        JsonLineEventsBatchFormatter.ToLogString(batch, length);

    private void OnSendFailed(JornEventStreamSendFailedDto dto)
    {
        // The batch is identified by user, time and request id only, so its events don't appear in
        // this entry. Subscribers get the whole dto.
        log.Trace($"OnSendFailed called with param: dto.Batch = (UserId: {dto.Batch.UserId}, DateTime: {dto.Batch.DateTime}, " +
            $"RequestId: {dto.Batch.RequestId}), dto.Response = {dtoFormatter.Serialize(dto.Response)}, " +
            $"dto.Exception = {dto.Exception}");
        SendFailed?.Invoke(dto);
    }

    private void OnAuthorisedSendFinished()
    {
        log.Trace("OnAuthorisedSendFinished called.");
        AuthorisedSendFinished?.Invoke();
    }

    private void OnUnAuthorisedSendFinished()
    {
        log.Trace("OnUnAuthorisedSendFinished called.");
        UnAuthorisedSendFinished?.Invoke();
    }

    private void OnBatchSent(JsonLineEventsBatch batch)
    {
        log.Trace($"OnBatchSent called with params: batch = {Show(batch, SHOWN_CHARACTERS_WHEN_SENT)}");
        BatchSent?.Invoke(batch);
    }

    private void OnBrokenBatch(JsonLineEventsBatch batch, string reasonMessage)
    {
        log.Warn($"OnBrokenBatch called with params: reasonMessage = {reasonMessage}, batch = {Show(batch)}");
        BrokenBatch?.Invoke(batch, reasonMessage);
    }

    /// <summary>
    /// The source may report without a file info, but the public event promises one. Such a report
    /// is logged as an error and ends here, so subscribers to BatchEviction needn't test for null.
    /// </summary>
    private void OnBatchEviction(BatchFileInfo? info, JsonLineEventsBatch batch)
    {
        if (info is null)
        {
            log.Error($"OnBatchEviction called with info == NULL! batch = {Show(batch)}");
            return;
        }

        log.Trace($"OnBatchEviction called with params: info = {dtoFormatter.Serialize(info)}, batch = {Show(batch)}");
        BatchEviction?.Invoke(info, batch);
    }

    /// <summary>
    /// A missing info is handled as in OnBatchEviction: it is logged as an error and not passed on.
    /// </summary>
    private void OnBatchFull(BatchFileInfo? info)
    {
        if (info is null)
        {
            log.Error("OnBatchFull called with info == NULL!");
            return;
        }

        log.Trace($"OnBatchFull called with param: info = {dtoFormatter.Serialize(info)}");
        BatchFull?.Invoke(info);
    }

    /// <summary>
    /// The exception may be null, so subscribers must also handle a failure that comes with only a
    /// message and a path.
    /// </summary>
    private void OnReadError(string message, string path, Exception? ex)
    {
        log.Warn($"OnReadError called with params: message = {message}, path = {path}, ex = {ex}");
        ReadError?.Invoke(message, path, ex);
    }

    private void OnWriteError(string message, string data, string path, Exception? ex)
    {
        log.Warn($"OnWriteError called with params: message = {message}, data = {data}, path = {path}, ex = {ex}");
        WriteError?.Invoke(message, path, ex);
    }

    private void OnDeleteError(string message, JsonLineEventsBatch batch, Exception? ex)
    {
        log.Warn($"OnDeleteError called with params: message = {message}, batch = {Show(batch)}, ex = {ex}");
        DeleteError?.Invoke(message, batch, ex);
    }

    private void OnMoveError(string message, string sourcePath, string destinationPath, Exception? ex)
    {
        log.Warn($"OnMoveError called with params: message = {message}, sourcePath = {sourcePath}, " +
            $"destinationPath = {destinationPath}, ex = {ex}");
        MoveError?.Invoke(message, sourcePath, destinationPath, ex);
    }

    private void OnFileExistsAfterDelete(string path)
    {
        log.Warn($"OnFileExistsAfterDelete called with param: path = {path}");
        FileExistsAfterDelete?.Invoke(path);
    }

    /// <summary>
    /// Only the log entry is shortened. Subscribers get the event object and its full text,
    /// together with the size in bytes and the limit that it was measured against.
    /// </summary>
    private void OnEventSizeOverLimit(object esEvent, string eventAsString, int eventSizeInBytes, int limit)
    {
        log.Warn($"OnEventSizeOverLimit called with params: eventSizeInBytes = {eventSizeInBytes}, limit = {limit}, " +
            $"eventAsString first {SHOWN_CHARACTERS} symbols = {FormattersCommon.TruncateString(eventAsString, SHOWN_CHARACTERS)}");
        EventSizeOverLimit?.Invoke(esEvent, eventAsString, eventSizeInBytes, limit);
    }
}
