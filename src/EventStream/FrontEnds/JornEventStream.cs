using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;

namespace Jorn.Events;

/// <summary>Sends events without making the caller wait. They are stored and sent in the background.</summary>
public interface IJornEventStream : IEventStream, IDisposable
{
    void SendStoredEvents();

    /// <summary>Stores the event without a user.</summary>
    void SendUnauthorized(Event e);

    /// <summary>Fails when there is no current user.</summary>
    void SendAuthorized(Event e);
}

public sealed class JornEventStream(ISendAsyncFlow<Event> sendAsyncFlow, IEventProcessor<Event> eventProcessor,
    IJornEventStreamObserver observer, IInternalEventStateTracker eventStateTracker, ILoggerFactory loggerFactory)
    : JornEventStreamBase(sendAsyncFlow, eventProcessor, observer, eventStateTracker, loggerFactory), IJornEventStream
{
    public void SendAsync(Event e) => Observe(Send(e, SendAsyncMode.Default), e);
    public void SendAuthorized(Event e) => Observe(Send(e, SendAsyncMode.DoNotSkipUserId), e);
    public void SendUnauthorized(Event e) => Observe(Send(e, SendAsyncMode.SkipUserId), e);
    public void SendStoredEvents() => ObserveFlush(FlushFlow());
    public void Flush() => ObserveFlush(FlushFlow());

    private async void Observe(Task sending, Event e)
    {
        try
        {
            await sending.ConfigureAwait(false);
        }
        catch (Exception)
        {
            // The flow has already logged the reason.
            Log.Error($"Failed to send event Name = {e.Name}");
        }
    }

    private async void ObserveFlush(Task<bool> flushing)
    {
        try
        {
            await flushing.ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            Log.Error("Flush failed.", failure);
        }
    }
}
