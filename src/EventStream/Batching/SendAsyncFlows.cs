using Vantry;

namespace Jorn.Events.Batching;

/// <summary>Stores every event before it is sent.</summary>
public abstract class SendAsyncFlowBase(
    IObjectEventStream objectEventStream, IUserIdProvider userIdProvider, int userIdMaxLength) : IPausable
{
    private readonly UserIds userIds = new(userIdProvider, userIdMaxLength);
    private bool disposed;

    public Task<bool> FlushAsync() => objectEventStream.FlushAsync();
    public void Pause() => objectEventStream.Pause();
    public void Resume() => objectEventStream.Resume();

    public void Dispose()
    {
        if (disposed)
            return;

        disposed = true;
        objectEventStream.Dispose();
        GC.SuppressFinalize(this);
    }

    protected string GetUserIdStringForEvent(SendAsyncMode mode) => userIds.Get(mode);
    protected Task Write(object stored, string userId) => objectEventStream.WriteAsync(stored, userId);
}

/// <summary>Stores events without classes. Only their fields are stored.</summary>
public sealed class SendAsyncFlow(
    IObjectEventStream objectEventStream, IUserIdProvider userIdProvider, int userIdMaxLength, ILoggerFactory loggerFactory)
    : SendAsyncFlowBase(objectEventStream, userIdProvider, userIdMaxLength), ISendAsyncFlow<Event>
{
    private readonly Logger log = loggerFactory.GetLogger(nameof(SendAsyncFlow));

    /// <summary>Fails at once when there is no usable user id.</summary>
    public Task SendAsync(Event eventToSend, SendAsyncMode mode)
    {
        log.Trace($"SendAsync adding event {eventToSend.ToDebugText()}");
        string userId = GetUserIdStringForEvent(mode);
        log.Trace($"SendAsync got userId = {userId}");
        return InternalSendAsync(eventToSend, userId);
    }

    private async Task InternalSendAsync(Event e, string userId)
    {
        try
        {
            await Write(e.Fields, userId).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Error($"SendAsync event could not be stored. {e.ToDebugText()}", failure);
            throw;
        }
    }
}

/// <summary>Stores typed events as they are.</summary>
public sealed class TypedSendAsyncFlow(
    IObjectEventStream objectEventStream, IUserIdProvider userIdProvider, int userIdMaxLength, ILoggerFactory loggerFactory)
    : SendAsyncFlowBase(objectEventStream, userIdProvider, userIdMaxLength), ISendAsyncFlow<ITypedEvent>
{
    private readonly Logger log = loggerFactory.GetLogger(nameof(TypedSendAsyncFlow));

    public async Task SendAsync(ITypedEvent eventToSend, SendAsyncMode mode)
    {
        log.Trace($"SendAsync adding event with event_type = {eventToSend.event_type}, event_id = {eventToSend.event_id}");
        string userId = GetUserIdStringForEvent(mode);
        log.Trace($"SendAsync got userId = {userId}");
        try
        {
            await Write(eventToSend, userId).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            log.Error("SendAsync event could not be stored. " +
                $"event_type = {eventToSend.event_type}, event_id = {eventToSend.event_id}", failure);
            throw;
        }
    }
}
