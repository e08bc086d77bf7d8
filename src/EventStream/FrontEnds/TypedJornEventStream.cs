/*
 * Accepts events that have their own classes and hands them to the shared base stream, which does
 * the sending and flushing. The three send methods differ only in the SendAsyncMode they pass,
 * which settles how the current user is treated. The overrides supply what the generic base can't
 * know: an event's name, and how to build a typed event about evicted, oversized or broken data.
 */
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;

namespace Jorn.Events;

/// <summary>A stream for events with their own classes.</summary>
public interface ITypedJornEventStream : IDisposable
{
    Task SendAsync(ITypedEvent e);

    /// <summary>Fails when there is no current user.</summary>
    Task SendAuthorizedAsync(ITypedEvent e);

    /// <summary>Stores the event without a user.</summary>
    Task SendUnauthorizedAsync(ITypedEvent e);

    /// <returns>Whether nothing is left to send.</returns>
    Task<bool> FlushAsync();
}

public sealed class TypedJornEventStream(ISendAsyncFlow<ITypedEvent> sendAsyncFlow, IEventProcessor<ITypedEvent> eventProcessor,
    IJornEventStreamObserver observer, IInternalEventStateTracker eventStateTracker, ILoggerFactory loggerFactory)
    : JornEventStreamBase<ITypedEvent>(sendAsyncFlow, eventProcessor, observer, eventStateTracker, loggerFactory), ITypedJornEventStream
{
    public async Task SendAsync(ITypedEvent e) => await Send(e, SendAsyncMode.Default).ConfigureAwait(false);
    public async Task SendAuthorizedAsync(ITypedEvent e) => await Send(e, SendAsyncMode.DoNotSkipUserId).ConfigureAwait(false);
    public async Task SendUnauthorizedAsync(ITypedEvent e) => await Send(e, SendAsyncMode.SkipUserId).ConfigureAwait(false);
    public async Task<bool> FlushAsync() => await FlushFlow().ConfigureAwait(false);

    /// <summary>
    /// The name comes from the event itself, not from its class, and may be null.
    /// </summary>
    protected override string? GetName(ITypedEvent e) => e.event_type;
    /// <summary>
    /// These factories let the base report such problems as ordinary events of this stream's own
    /// type.
    /// </summary>
    protected override ITypedEvent NewBatchEviction(string fileName, long size) => new BatchEvictionEvent(fileName, size);

    protected override ITypedEvent NewEventSizeOverLimit(int size, int limit, string first64) =>
        new EventSizeOverLimitEvent(size, limit, first64);

    protected override ITypedEvent NewBrokenBatch(string batch, string reason) => new BrokenBatchEvent(batch, reason);
}
