using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;

namespace Jorn.Events;

/// <summary>
/// Sends events, and returns tasks that end when the events are stored. If several are sent at once, the last ones may still be stored
/// afterwards.
/// </summary>
public interface IJornEventStreamAsync : IDisposable
{
    Task SendAsync(Event e);

    /// <summary>Fails when there is no current user.</summary>
    Task SendAuthorizedAsync(Event e);

    /// <summary>Stores the event without a user.</summary>
    Task SendUnauthorizedAsync(Event e);

    /// <returns>Whether nothing is left to send.</returns>
    Task<bool> FlushAsync();
}

public sealed class JornEventStreamAsync(ISendAsyncFlow<Event> sendAsyncFlow, IEventProcessor<Event> eventProcessor,
    IJornEventStreamObserver observer, IInternalEventStateTracker eventStateTracker, ILoggerFactory loggerFactory)
    : JornEventStreamBase(sendAsyncFlow, eventProcessor, observer, eventStateTracker, loggerFactory), IJornEventStreamAsync
{
    public async Task SendAsync(Event e) => await Send(e, SendAsyncMode.Default);
    public async Task SendAuthorizedAsync(Event e) => await Send(e, SendAsyncMode.DoNotSkipUserId);
    public async Task SendUnauthorizedAsync(Event e) => await Send(e, SendAsyncMode.SkipUserId);
    public async Task<bool> FlushAsync() => await FlushFlow();
}
