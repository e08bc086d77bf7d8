using System.Diagnostics;
using Jorn.Events.Sending;
using Jorn.Events.Storage;
using Jorn.Threading;
using Vantry;

namespace Jorn.Events.Batching;

/// <summary>Sends events at once. Stores only those that couldn't be sent, and those of other users.</summary>
public sealed class SendFirstAsyncFlow : ISendAsyncFlow<Event>
{
    private readonly Logger log;
    private readonly IUserEventStorage storage;
    private readonly IBatchSender batchSender;
    private readonly IJornEventSender eventsSender;
    private readonly IAuthorizedFlagProvider authorizedFlagProvider;
    private readonly UserIds userIds;
    private readonly SendingWakeUp wakeUp;
    private readonly UserQueues<Event> queues = new();
    private readonly SingleRun<bool> batching;
    private bool disposed, isPaused;

    public SendFirstAsyncFlow(IUserEventStorage storage, IBatchSender batchSender, IJornEventSender eventsSender,
        IUserIdProvider userIdProvider, IAuthorizedFlagProvider authorizedFlagProvider, TimeSpan flushPeriod, int userIdMaxLength,
        ILoggerFactory loggerFactory)
    {
        this.storage = storage;
        this.batchSender = batchSender;
        this.eventsSender = eventsSender;
        this.authorizedFlagProvider = authorizedFlagProvider;
        userIds = new UserIds(userIdProvider, userIdMaxLength);
        log = loggerFactory.GetLogger(nameof(SendFirstAsyncFlow));
        batching = new SingleRun<bool>(SendOrSaveTask, () => !disposed && !isPaused && queues.HasAny);
        wakeUp = new SendingWakeUp(storage, batchSender, flushPeriod, log, PlatformThreading.CreateTimer);
    }

    /// <summary>Raised for each event that could neither be sent nor stored.</summary>
    public event Action<Event>? EventCouldNotBeStored;

    public Task SendAsync(Event eventToSend, SendAsyncMode mode)
    {
        log.Trace($"SendAsync adding event {eventToSend.ToDebugText()}");
        if (disposed)
        {
            log.Trace("SendAsync called in a disposed state. Ignore the call.");
            return Task.CompletedTask;
        }

        string userId = userIds.Get(mode);
        log.Trace($"SendAsync got userId = {userId}");
        queues.Add(userId, eventToSend);
        return isPaused ? Task.CompletedTask : batching.StartOrJoin();
    }

    public Task<bool> FlushAsync() => batchSender.FlushAsync();

    public void Pause()
    {
        isPaused = true;
        wakeUp.Pause();
    }

    /// <summary>Sends the events that have arrived during the pause.</summary>
    public void Resume()
    {
        wakeUp.Resume();
        if (disposed || !isPaused)
            return;

        isPaused = false;
        batching.StartOrJoin();
    }

    public void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        wakeUp.Dispose();
    }

    private async Task<bool> SendOrSaveTask()
    {
        log.Trace("SendOrSaveTask started.");
        var watch = Stopwatch.StartNew();
        try
        {
            string? sentUser = GetAuthorizedUser();
            if (sentUser != null)
                await SendOrSaveUserEventsAsync(sentUser, true).ConfigureAwait(false);

            await SendOrSaveUserEventsAsync(UserIdNullConst.NullUserId, false).ConfigureAwait(false);

            foreach (string userId in queues.Users.Where(user => user != UserIdNullConst.NullUserId && user != sentUser))
                await Save(Take(userId), userId).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Error("SendOrSaveTask error!", failure);
        }
        log.Trace($"SendOrSaveTask took {watch.ElapsedMilliseconds} ms to finish.");
        return true;
    }

    /// <summary>
    /// Returns the current user if they are authorized. Returns null if the host's callback fails: otherwise the events in the queues would
    /// start the work again at once, without end.
    /// </summary>
    private string? GetAuthorizedUser()
    {
        try
        {
            if (!authorizedFlagProvider.IsAuthorized())
                return null;

            string userId = userIds.Get(SendAsyncMode.Default);
            if (!string.IsNullOrWhiteSpace(userId) && userId != UserIdNullConst.NullUserId)
                return userId;

            log.Error("IUserIdProvider should not return null when IAuthorizedFlagProvider return true.");
        }
        catch (Exception failure)
        {
            log.Error("SendOrSaveTask error!", failure);
        }
        return null;
    }

    private async Task SendOrSaveUserEventsAsync(string userId, bool isAuth)
    {
        List<Event> events = Take(userId);
        if (events.Count == 0)
            return;

        log.Trace($"SendOrSaveUserEventsAsync, trying to send, user = {userId}, auth = {isAuth}, num events = {events.Count}");
        bool isSent = false;
        try
        {
            isSent = (await eventsSender.SendAsync(events, Guid.NewGuid(), isAuth).ConfigureAwait(false)).Success;
        }
        catch (Exception failure)
        {
            log.Error("SendOrSaveTask error!", failure);
        }

        log.Trace($"SendOrSaveUserEventsAsync, after sendAsync, user = {userId}, auth = {isAuth}, result = {isSent}");
        if (!isSent)
            await Save(events, userId).ConfigureAwait(false);
    }

    private async Task Save(List<Event> events, string userId)
    {
        foreach (Event e in events)
        {
            log.Trace($"SendOrSaveTask, save to storage. user = {userId}, event = {e.ToDebugText()}");
            try
            {
                await storage.AddAsync(e.Fields, userId).ConfigureAwait(false);
            }
            catch (Exception failure)
            {
                log.Error($"SendOrSaveTask event could not be stored for {userId}. {e.ToDebugText()}", failure);
                EventCouldNotBeStored?.Invoke(e);
            }
        }
    }

    private List<Event> Take(string userId)
    {
        List<Event> events = [];
        queues.Take(userId, events);
        return events;
    }
}
