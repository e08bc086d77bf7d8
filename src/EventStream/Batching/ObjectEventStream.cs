using System.Diagnostics;
using Jorn.Events.Observer;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Batching;

/// <summary>Stores events in the background, and starts their sending.</summary>
public interface IObjectEventStream : IPausable
{
    Task<bool> FlushAsync();

    /// <returns>The running save. It may not include this event, which the next save then stores.</returns>
    Task WriteAsync(object eventToAdd, string userId);
}

public sealed class ObjectEventStream : IObjectEventStream
{
    private readonly Logger log;
    private readonly IUserEventStorage storage;
    private readonly IInternalEventStateTracker eventStateTracker;
    private readonly SendingWakeUp wakeUp;
    private readonly UserQueues<object> queues = new();
    private readonly SingleRun<bool> saving;

    // Shared by all saves, because only one runs at a time.
    private readonly List<object> eventsForStorage = [];
    private long lostEvents;
    private bool disposed;

    public ObjectEventStream(IUserEventStorage storage, IBatchSender sender, IInternalEventStateTracker eventStateTracker,
        TimeSpan flushPeriod, ILoggerFactory loggerFactory, Func<double, Action, IPlatformTimer> timerFactory)
    {
        this.storage = storage;
        this.eventStateTracker = eventStateTracker;
        log = loggerFactory.GetLogger(nameof(ObjectEventStream));
        saving = new SingleRun<bool>(SaveTask, () => queues.HasAny);
        wakeUp = new SendingWakeUp(storage, sender, flushPeriod, log, timerFactory);
    }

    public Task WriteAsync(object eventToAdd, string userId)
    {
        log.Trace($"WriteAsync adding event {eventToAdd} for user {userId}");
        if (disposed)
        {
            log.Trace("WriteAsync called in a disposed state. Ignore the call.");
            return Task.CompletedTask;
        }

        queues.Add(userId, eventToAdd);
        return saving.StartOrJoin();
    }

    public Task<bool> FlushAsync() => wakeUp.FlushAsync();
    public void Pause() => wakeUp.Pause();
    public void Resume() => wakeUp.Resume();

    public void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        wakeUp.Dispose();
        (storage as IDisposable)?.Dispose();
    }

    private async Task<bool> SaveTask()
    {
        log.Trace("SaveTask started.");
        var watch = Stopwatch.StartNew();
        while (queues.HasAny)
        {
            foreach (string userId in queues.Users)
            {
                eventsForStorage.Clear();
                queues.Take(userId, eventsForStorage);
                await Save(userId).ConfigureAwait(false);
            }
        }
        log.Trace($"Saving task took {watch.ElapsedMilliseconds} ms to finish.");
        return true;
    }

    private async Task Save(string userId)
    {
        eventStateTracker.InvokeBeforeSaving(eventsForStorage, userId);
        try
        {
            await storage.AddManyAsync(eventsForStorage, userId).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            lostEvents += eventsForStorage.Count;
            log.Error("SaveTask events could not be stored! " +
                $"Up to {eventsForStorage.Count} are lost, {lostEvents} since the start.", failure);
            eventStateTracker.InvokeSavingFail(eventsForStorage, userId, failure);
            throw;
        }
        eventStateTracker.InvokeSavingSuccess(eventsForStorage, userId);
    }
}
