/*
 * Answers whether a user has stored events of a type, using counts kept in memory per user and
 * type. The first query that finds stored data for its user reads all files; from then on the
 * observer's reports about saving and removal adjust the counts. Queries and updates share one
 * semaphore, so they don't see each other's half-done work. Subclasses tell how to get the type
 * from a stored line and from a reported event, and call Subscribe at the end of their
 * constructors.
 */
using Jorn.Events.Storage;
using Jorn.Serialization;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Observer;

/// <summary>Finds out whether events of a type wait to be sent.</summary>
public interface IEventExistenceTracker
{
    Task<bool> ContainsAsync(string? userId, string eventType);
}

/// <summary>
/// Answers no to each query without looking at any storage.
/// </summary>
public sealed class NullEventExistenceTracker : IEventExistenceTracker
{
    public Task<bool> ContainsAsync(string? userId, string eventType) => Task.FromResult(false);
}

/// <summary>Counts stored events. It reads all files once, and then follows each change.</summary>
public abstract class BaseEventExistenceTracker<TProcessed, TStored> : IEventExistenceTracker, IDisposable
{
    private readonly IUserEventStorage eventStorage;
    private readonly IEventStateObserver<TProcessed, TStored> eventStateObserver;
    private readonly Logger log;
    /// <summary>
    /// Its single slot guards both data and wasReadFromStorage, and ContainsAsync holds it across
    /// the storage calls.
    /// </summary>
    private readonly ISemaphore semaphore = PlatformThreading.CreateSemaphore(1, 1);
    private readonly Dictionary<(string UserId, string EventType), int> data = [];
    /// <summary>
    /// Set only after a read returned content. Until then, each query that finds stored data for
    /// its user tries the read again.
    /// </summary>
    private bool wasReadFromStorage;

    protected BaseEventExistenceTracker(
        IUserEventStorage eventStorage, IEventStateObserver<TProcessed, TStored> eventStateObserver, ILoggerFactory loggerFactory)
    {
        ArgumentNullException.ThrowIfNull(eventStorage);
        ArgumentNullException.ThrowIfNull(eventStateObserver);
        this.eventStorage = eventStorage;
        this.eventStateObserver = eventStateObserver;
        log = loggerFactory.GetLogger("BaseEventExistenceTracker");
    }

    public async Task<bool> ContainsAsync(string? userId, string eventType)
    {
        using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
        // Null and blank IDs share one key, in the storage as well as in the counts.
        string user = string.IsNullOrWhiteSpace(userId) ? UserIdNullConst.NullUserId : userId;
        // With nothing stored for the user, the files needn't be read, and counts left over for
        // that user are dropped so that they can't affect later answers.
        if (await eventStorage.GetSizeAsync(user).ConfigureAwait(false) == 0)
        {
            // ToArray collects the keys first, so that the loop doesn't remove entries while the
            // query still runs over them.
            foreach ((string UserId, string) key in data.Keys.Where(key => key.UserId == user).ToArray())
                data.Remove(key);
            return false;
        }

        if (!wasReadFromStorage)
            await ReadFromStorageAsync().ConfigureAwait(false);
        return data.GetValueOrDefault((user, eventType)) > 0;
    }

    /// <summary>
    /// Unsubscribes before disposing the semaphore, so that later reports don't start updates that
    /// need it.
    /// </summary>
    public void Dispose()
    {
        eventStateObserver.SavingSuccess -= OnEventSaved;
        eventStateObserver.RemovingSuccess -= OnEventRemoved;
        semaphore.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Must be called by the subclass after its fields are set. In the base constructor it would be
    /// too early, as a report could reach GetEventType before the field name is there.
    /// </summary>
    protected void Subscribe()
    {
        eventStateObserver.SavingSuccess += OnEventSaved;
        eventStateObserver.RemovingSuccess += OnEventRemoved;
    }

    /// <summary>Returns the event type of a stored line; null or empty if it has none.</summary>
    protected abstract string? ExtractEventType(string line);
    protected abstract string? GetEventType(TStored ev);

    /// <summary>
    /// Runs while ContainsAsync holds the semaphore, so updates wait and are applied on top of the
    /// fresh counts.
    /// </summary>
    private async Task ReadFromStorageAsync()
    {
        if (await eventStorage.GetStorageContentAsync().ConfigureAwait(false) is not { } content)
            return;

        // The files contain all events, including those that were counted before.
        data.Clear();
        foreach ((string userId, IReadOnlyDictionary<string, string> files) in content)
        {
            foreach (string line in files.Values.SelectMany(text => text.Split('\n', StringSplitOptions.RemoveEmptyEntries)))
            {
                // The try is inside the loop, so a line that can't be read is logged and skipped
                // while the others are still counted.
                try
                {
                    Count(userId, ExtractEventType(line), 1);
                }
                catch (Exception failure)
                {
                    log.Error($"ReadFromStorageAsync Cant process event line = {line}", failure);
                }
            }
        }
        wasReadFromStorage = true;
    }

    private void OnEventSaved(TStored ev, string userId) => Update(ev, userId, 1);
    private void OnEventRemoved(TStored ev, string userId) => Update(ev, userId, -1);

    // Not awaited, so that storing and removing events doesn't wait for the count.
    private async void Update(TStored ev, string userId, int change)
    {
        try
        {
            using SemaphoreExt.Slot slot = await semaphore.EnterAsync().ConfigureAwait(false);
            Count(userId, GetEventType(ev), change);
        }
        catch (ObjectDisposedException)
        {
            // The tracker was disposed, so the count isn't needed any more.
        }
    }

    /// <summary>
    /// Callers must hold the semaphore. Events without a type aren't counted, and a removal doesn't
    /// create an entry. Example: after two saves and one removal the count is 1 and ContainsAsync
    /// returns true; the next removal leaves an entry of 0, which counts as none.
    /// </summary>
    private void Count(string userId, string? eventType, int change)
    {
        if (!string.IsNullOrWhiteSpace(eventType) && (change > 0 || data.ContainsKey((userId, eventType))))
            data[(userId, eventType)] = data.GetValueOrDefault((userId, eventType)) + change;
    }
}

public sealed class UntypedEventExistenceTracker : BaseEventExistenceTracker<Event, IDictionary<string, object?>>
{
    private readonly string eventTypeFieldName;
    private readonly IDtoFormatter dtoFormatter;

    public UntypedEventExistenceTracker(IUserEventStorage eventStorage, IUntypedEventStateObserver eventStateObserver,
        string eventTypeFieldName, IDtoFormatter dtoFormatter, ILoggerFactory loggerFactory)
        : base(eventStorage, eventStateObserver, loggerFactory)
    {
        if (string.IsNullOrWhiteSpace(eventTypeFieldName))
            throw new ArgumentException("'eventTypeFieldName' cannot be null or whitespace.", nameof(eventTypeFieldName));
        ArgumentNullException.ThrowIfNull(dtoFormatter);
        this.eventTypeFieldName = eventTypeFieldName;
        this.dtoFormatter = dtoFormatter;
        Subscribe();
    }

    /// <summary>
    /// Stored lines and reported events go through the same lookup, so both are counted under the
    /// same type.
    /// </summary>
    protected override string? ExtractEventType(string line) =>
        GetEventType(dtoFormatter.Deserialize<Dictionary<string, object?>>(line));

    /// <summary>
    /// A missing field or a value that isn't a string gives null, which Count skips.
    /// </summary>
    protected override string? GetEventType(IDictionary<string, object?> ev) =>
        ev.TryGetValue(eventTypeFieldName, out object? type) ? type as string : null;
}

public sealed class TypedEventExistenceTracker : BaseEventExistenceTracker<ITypedEvent, ITypedEvent>
{
    private readonly IDtoFormatter dtoFormatter;

    public TypedEventExistenceTracker(IUserEventStorage eventStorage, ITypedEventStateObserver eventStateObserver,
        IDtoFormatter dtoFormatter, ILoggerFactory loggerFactory) : base(eventStorage, eventStateObserver, loggerFactory)
    {
        ArgumentNullException.ThrowIfNull(dtoFormatter);
        this.dtoFormatter = dtoFormatter;
        Subscribe();
    }

    /// <summary>
    /// Only event_type is needed, so one class serves for lines of all event types.
    /// </summary>
    protected override string? ExtractEventType(string line) => dtoFormatter.Deserialize<DynamicTypedEvent>(line).event_type;
    protected override string? GetEventType(ITypedEvent ev) => ev.event_type;
}
