/*
 * Turns the internal reports about events and batches into typed events about single events.
 * Reports about processing and saving carry one object, which is passed on only if it has this
 * observer's type. Reports about sending and removal carry a batch of lines, which the subclass
 * decodes and which are then reported one by one. The decoded batch is kept, so successive reports
 * about it share the same objects. The constructor subscribes to both sources, and Dispose
 * detaches from them.
 */
using Jorn.Events.Storage;
using Jorn.Serialization;
using Vantry;

namespace Jorn.Events.Observer;

/// <summary>Reports the state of each event. Stored events are reported as they are read from the file, not as they were sent.</summary>
public interface IEventStateObserver<TProcessed, TStored>
{
    event Action<TProcessed>? BeforeProcessing;
    event Action<TProcessed>? ProcessingSuccess;
    event Action<TProcessed>? ProcessingFail;
    /// <summary>
    /// The string is the user ID, here and in the events below.
    /// </summary>
    event Action<TStored, string>? BeforeSaving;
    event Action<TStored, string>? SavingSuccess;
    event Action<TStored, string, Exception?>? SavingFail;
    /// <summary>
    /// The bool is the batch's isAuth flag, which is the same for all its events.
    /// </summary>
    event Action<TStored, string, bool>? BeforeSending;
    event Action<TStored, string, bool>? SendingSuccess;
    event Action<TStored, string, bool, Exception?>? SendingFail;
    event Action<TStored, string>? BeforeRemoving;
    event Action<TStored, string>? RemovingSuccess;
    /// <summary>
    /// Comes from the storage's DeleteError, whereas the other events come from the internal
    /// tracker.
    /// </summary>
    event Action<TStored, string, Exception?>? RemovingFail;
}

/// <summary>
/// Events are processed as Event but stored as dictionaries of fields, so the two stages have
/// different types.
/// </summary>
public interface IUntypedEventStateObserver : IEventStateObserver<Event, IDictionary<string, object?>>;

public interface ITypedEventStateObserver : IEventStateObserver<ITypedEvent, ITypedEvent>;

public abstract class EventStateObserver<TProcessed, TStored> : IEventStateObserver<TProcessed, TStored>, IDisposable
{
    private readonly Logger log;
    private readonly IInternalEventStateTracker internalTracker;
    private readonly IEventStorageObserver eventStorageObserver;

    // The last batch is cached, because up to four reports in a row are about the same one. It is replaced as a whole, because reports may
    // come from several threads.
    private DecodedBatch lastBatch = new(Guid.Empty, []);

    protected EventStateObserver(IInternalEventStateTracker internalTracker, IEventStorageObserver eventStorageObserver,
        IDtoFormatter dtoFormatter, ILoggerFactory loggerFactory)
    {
        ArgumentNullException.ThrowIfNull(internalTracker);
        ArgumentNullException.ThrowIfNull(eventStorageObserver);
        ArgumentNullException.ThrowIfNull(dtoFormatter);
        this.internalTracker = internalTracker;
        this.eventStorageObserver = eventStorageObserver;
        DtoFormatter = dtoFormatter;
        // GetType returns the concrete class, so the typed and the untyped observer log under
        // different tags.
        log = loggerFactory.GetLogger(GetType().Name);

        // Subscribing comes last, because a report can arrive as soon as a handler is attached,
        // and the handlers need the formatter and the log.
        internalTracker.BeforeProcessing += OnBeforeProcessing;
        internalTracker.ProcessingSuccess += OnProcessingSuccess;
        internalTracker.ProcessingFail += OnProcessingFail;
        internalTracker.BeforeSaving += OnBeforeSaving;
        internalTracker.SavingSuccess += OnSavingSuccess;
        internalTracker.SavingFail += OnSavingFail;
        internalTracker.BeforeSending += OnBeforeSending;
        internalTracker.SendingSuccess += OnSendingSuccess;
        internalTracker.SendingFail += OnSendingFail;
        internalTracker.BeforeRemoving += OnBeforeRemoving;
        internalTracker.RemovingSuccess += OnRemovingSuccess;
        eventStorageObserver.DeleteError += OnDeleteError;
    }

    public event Action<TProcessed>? BeforeProcessing;
    public event Action<TProcessed>? ProcessingSuccess;
    public event Action<TProcessed>? ProcessingFail;
    public event Action<TStored, string>? BeforeSaving;
    public event Action<TStored, string>? SavingSuccess;
    public event Action<TStored, string, Exception?>? SavingFail;
    public event Action<TStored, string, bool>? BeforeSending;
    public event Action<TStored, string, bool>? SendingSuccess;
    public event Action<TStored, string, bool, Exception?>? SendingFail;
    public event Action<TStored, string>? BeforeRemoving;
    public event Action<TStored, string>? RemovingSuccess;
    public event Action<TStored, string, Exception?>? RemovingFail;

    protected IDtoFormatter DtoFormatter { get; }

    /// <summary>
    /// Mirrors the constructor: a handler added there must be removed here too, or the source keeps
    /// this observer alive and goes on calling it.
    /// </summary>
    public void Dispose()
    {
        internalTracker.BeforeProcessing -= OnBeforeProcessing;
        internalTracker.ProcessingSuccess -= OnProcessingSuccess;
        internalTracker.ProcessingFail -= OnProcessingFail;
        internalTracker.BeforeSaving -= OnBeforeSaving;
        internalTracker.SavingSuccess -= OnSavingSuccess;
        internalTracker.SavingFail -= OnSavingFail;
        internalTracker.BeforeSending -= OnBeforeSending;
        internalTracker.SendingSuccess -= OnSendingSuccess;
        internalTracker.SendingFail -= OnSendingFail;
        internalTracker.BeforeRemoving -= OnBeforeRemoving;
        internalTracker.RemovingSuccess -= OnRemovingSuccess;
        eventStorageObserver.DeleteError -= OnDeleteError;
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Turns one stored line into an event. If it throws, UnpackBatch returns nothing for the whole
    /// batch, not just for that line.
    /// </summary>
    protected abstract TStored Decode(string line);

    private static void Tell<T>(object ev, Action<T>? report)
    {
        // Objects of the other kind of stream are ignored.
        if (ev is T own)
            report?.Invoke(own);
    }

    private void OnBeforeProcessing(object ev) => Tell(ev, BeforeProcessing);
    private void OnProcessingSuccess(object ev) => Tell(ev, ProcessingSuccess);
    private void OnProcessingFail(object ev) => Tell(ev, ProcessingFail);
    /// <summary>
    /// The type argument is written out because the compiler can't infer it from an object and a
    /// lambda. The lambda also carries the user ID, for which Tell has no parameter.
    /// </summary>
    private void OnBeforeSaving(object ev, string userId) => Tell<TStored>(ev, own => BeforeSaving?.Invoke(own, userId));
    private void OnSavingSuccess(object ev, string userId) => Tell<TStored>(ev, own => SavingSuccess?.Invoke(own, userId));

    private void OnSavingFail(object ev, string userId, Exception? ex) =>
        Tell<TStored>(ev, own => SavingFail?.Invoke(own, userId, ex));

    private void OnBeforeSending(bool isAuth, JsonLineEventsBatch batch) =>
        TellEach(batch, own => BeforeSending?.Invoke(own, batch.UserId, isAuth));

    private void OnSendingSuccess(bool isAuth, JsonLineEventsBatch batch) =>
        TellEach(batch, own => SendingSuccess?.Invoke(own, batch.UserId, isAuth));

    private void OnSendingFail(bool isAuth, JsonLineEventsBatch batch, Exception? ex) =>
        TellEach(batch, own => SendingFail?.Invoke(own, batch.UserId, isAuth, ex));

    private void OnBeforeRemoving(JsonLineEventsBatch batch) =>
        TellEach(batch, own => BeforeRemoving?.Invoke(own, batch.UserId));
    private void OnRemovingSuccess(JsonLineEventsBatch batch) =>
        TellEach(batch, own => RemovingSuccess?.Invoke(own, batch.UserId));

    /// <summary>
    /// The message isn't passed on; subscribers get only the exception, which may be null.
    /// </summary>
    private void OnDeleteError(string message, JsonLineEventsBatch batch, Exception? ex) =>
        TellEach(batch, own => RemovingFail?.Invoke(own, batch.UserId, ex));

    /// <summary>
    /// The whole batch is decoded before the first report, so a broken line leads to no reports
    /// rather than to some. An exception from a subscriber ends the loop and skips the remaining
    /// events.
    /// </summary>
    private void TellEach(JsonLineEventsBatch? batch, Action<TStored> report)
    {
        foreach (TStored ev in UnpackBatch(batch))
            report(ev);
    }

    private IReadOnlyList<TStored> UnpackBatch(JsonLineEventsBatch? batch)
    {
        // The local copy keeps ID and events together, even if another thread replaces lastBatch
        // between the comparison and the return.
        DecodedBatch known = lastBatch;
        // Example: the reports before sending, after sending, before removing and after removing
        // one batch decode it once. A report about another batch in between replaces the cache,
        // and the first is decoded again. A null batch doesn't match, and ends in the catch below
        // with an empty list.
        if (known.Id == batch?.RequestId)
            return known.Events;

        try
        {
            // Batches hold one event per line. "a\nb\n" gives two lines, because the empty rest
            // after the last break is dropped.
            string[] lines = batch!.Events.Split('\n', StringSplitOptions.RemoveEmptyEntries);
            // The cache is assigned only after all lines are decoded. A batch that fails isn't
            // cached, so each further report about it tries again and logs again.
            return (lastBatch = new DecodedBatch(batch.RequestId, [.. lines.Select(Decode)])).Events;
        }
        catch (Exception failure)
        {
            log.Error($"UnpackBatch Cant unpack batch! Raw data = {batch?.Events}", failure);
            return [];
        }
    }

    private sealed record DecodedBatch(Guid Id, IReadOnlyList<TStored> Events);
}

public sealed class UntypedEventStateObserver(IInternalEventStateTracker internalTracker, IEventStorageObserver eventStorageObserver,
    IDtoFormatter dtoFormatter, ILoggerFactory loggerFactory)
    : EventStateObserver<Event, IDictionary<string, object?>>(internalTracker, eventStorageObserver, dtoFormatter, loggerFactory),
    IUntypedEventStateObserver
{
    /// <summary>
    /// The dictionaries are cached with the batch, so a subscriber that changes one also changes
    /// what later reports about that batch show.
    /// </summary>
    protected override IDictionary<string, object?> Decode(string line) =>
        DtoFormatter.Deserialize<Dictionary<string, object?>>(line);
}

public sealed class TypedEventStateObserver(IInternalEventStateTracker internalTracker, IEventStorageObserver eventStorageObserver,
    IDtoFormatter dtoFormatter, ILoggerFactory loggerFactory)
    : EventStateObserver<ITypedEvent, ITypedEvent>(internalTracker, eventStorageObserver, dtoFormatter, loggerFactory),
    ITypedEventStateObserver
{
    /// <summary>
    /// For batches, subscribers get a DynamicTypedEvent whatever class was sent, so they should
    /// tell events apart by event_type and not by class.
    /// </summary>
    protected override ITypedEvent Decode(string line) => DtoFormatter.Deserialize<DynamicTypedEvent>(line);
}
