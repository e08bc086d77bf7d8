/*
 * Connects the public streams with the processors, the flow and the observer. Send and FlushFlow
 * serve the derived front ends, while the handlers attached in the constructor turn notices from
 * the observer into reports and pass them to the flow through SendAsyncSafe. Derived classes
 * supply what depends on the event type: the name for the log and the three kinds of report. The
 * non-generic class at the end does this for Event and also checks events before processing. After
 * Dispose, calls are logged and ignored.
 */
using System.Runtime.CompilerServices;
using Jorn.Events.Batching;
using Jorn.Events.Observer;
using Jorn.Events.Processing;
using Vantry;

namespace Jorn.Events;

/// <summary>
/// The entry of a stream. Each event goes through the processors and then to the flow. Events that the stream sends about itself aren't
/// processed.
/// </summary>
public abstract class JornEventStreamBase<T> : IDisposable
{
    /// <summary>
    /// Keeps reports short whatever the size of the event or batch. The field name first64 states
    /// the same number, so the two belong together.
    /// </summary>
    private const int SHOWN_CHARACTERS = 64;

    private readonly ISendAsyncFlow<T> sendAsyncFlow;
    private readonly IEventProcessor<T> eventProcessor;
    private readonly IJornEventStreamObserver eventsObserver;
    private readonly IInternalEventStateTracker eventStateTracker;

    protected JornEventStreamBase(ISendAsyncFlow<T> sendAsyncFlow, IEventProcessor<T> eventProcessor, IJornEventStreamObserver observer,
        IInternalEventStateTracker eventStateTracker, ILoggerFactory loggerFactory)
    {
        this.sendAsyncFlow = sendAsyncFlow;
        this.eventProcessor = eventProcessor;
        eventsObserver = observer;
        this.eventStateTracker = eventStateTracker;
        Log = loggerFactory.GetLogger(GetType().Name);

        // Attached last, because a handler may run from then on and uses the log and the flow.
        eventProcessor.ServiceEvent += SendAsyncSafe;
        observer.BatchEviction += OnBatchEviction;
        observer.EventSizeOverLimit += OnEventSizeOverLimit;
        observer.BrokenBatch += OnBrokenBatch;
    }

    protected Logger Log { get; }
    protected bool Disposed { get; private set; }

    public void Dispose()
    {
        if (Disposed)
            return;

        // Set before the parts are disposed, so that a handler raised in the meantime returns
        // without using the flow. It also makes a second call harmless.
        Disposed = true;
        eventProcessor.ServiceEvent -= SendAsyncSafe;
        eventsObserver.BatchEviction -= OnBatchEviction;
        eventsObserver.EventSizeOverLimit -= OnEventSizeOverLimit;
        eventsObserver.BrokenBatch -= OnBrokenBatch;
        // The parts were passed in, yet the stream ends them, so nobody else may go on using them.
        // The processors go before the flow, since their ServiceEvent feeds it.
        eventProcessor.Dispose();
        sendAsyncFlow.Dispose();
        eventsObserver.Dispose();
        GC.SuppressFinalize(this);
    }

    protected abstract string? GetName(T e);
    protected abstract T NewBatchEviction(string fileName, long size);
    protected abstract T NewEventSizeOverLimit(int size, int limit, string first64);
    protected abstract T NewBrokenBatch(string batch, string reason);

    /// <summary>Sends an event. Throws if the event is invalid; later failures fail the task.</summary>
    protected Task Send(T e, SendAsyncMode mode, [CallerMemberName] string operation = "")
    {
        // The caller gets a completed task and can't tell that the event was dropped; only the
        // trace shows it. The operation is the name of the calling method, such as SendAuthorized.
        if (Disposed)
        {
            Log.Trace($"{operation} called in a disposed state. Ignore the call. Event name = {GetName(e)}");
            return Task.CompletedTask;
        }

        // This method isn't async, so an exception from ProcessEvent is thrown directly to the
        // caller of JornEventStream. The methods of JornEventStreamAsync are async and turn it
        // into a failed task.
        eventStateTracker.InvokeBeforeProcessing(e!);
        (bool isStopped, T processed) = ProcessEvent(e);
        // An event stopped by a processor is no error for the caller. The tracker gets the event
        // as the processors returned it, which may differ from the one passed in.
        if (isStopped)
        {
            eventStateTracker.InvokeProcessingFail(processed!);
            return Task.CompletedTask;
        }

        eventStateTracker.InvokeProcessingSuccess(processed!);
        return sendAsyncFlow.SendAsync(processed, mode);
    }

    protected Task<bool> FlushFlow([CallerMemberName] string operation = "")
    {
        // When disposed, the result is false, because nothing was flushed.
        if (!Disposed)
            return sendAsyncFlow.FlushAsync();

        Log.Trace($"{operation} called in a disposed state. Ignore the call.");
        return Task.FromResult(false);
    }

    /// <summary>
    /// Overridden to check events first. Only Send comes through here, so reports skip both the
    /// check and the processors.
    /// </summary>
    protected virtual EventProcessorResult<T> ProcessEvent(T e) => eventProcessor.Process(e);

    /// <summary>
    /// Nobody awaits this method, and an exception that left an async void method could end the
    /// process. The call to the flow is therefore inside the try, which also catches what it throws
    /// before returning a task.
    /// </summary>
    private async void SendAsyncSafe(T e)
    {
        if (Disposed)
        {
            Log.Trace($"SendAsyncSafe called in a disposed state. Ignore the call. Event Name = {GetName(e)}");
            return;
        }

        try
        {
            await sendAsyncFlow.SendAsync(e, SendAsyncMode.Default).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            Log.Error($"SendAsyncSafe failed to send event Name = {GetName(e)}", failure);
        }
    }

    /// <summary>
    /// Three lines that all contain events_batch_eviction give no report, but one other line among
    /// them is enough for one. An empty batch gives none either, since All is true for an empty
    /// sequence.
    /// </summary>
    private void OnBatchEviction(BatchFileInfo info, JsonLineEventsBatch batch)
    {
        Log.Trace($"OnBatchEviction called for batch {info.Guid}.");

        // If batches are smaller than these reports, each report of a deleted report would delete the next one, without end.
        if (batch.Events.Split('\n', StringSplitOptions.RemoveEmptyEntries).All(line => line.Contains(BatchEvictionEvent.EventType)))
            return;

        SendAsyncSafe(NewBatchEviction(info.Path, info.Size));
    }

    private void OnEventSizeOverLimit(object esEvent, string eventAsString, int eventSizeInBytes, int limit)
    {
        // If the limit is very small, the report itself is too long and would be reported without end.
        if (IsSizeReport(esEvent))
        {
            Log.Warn($"There is no room for reports of events that are too long: {eventSizeInBytes} bytes of {limit}.");
            return;
        }

        // Only the start of the text is sent. A start such as {"a":1 is reported as {'a':1, with
        // its length unchanged.
        SendAsyncSafe(NewEventSizeOverLimit(
            eventSizeInBytes, limit, Quote(FormattersCommon.TruncateString(eventAsString, SHOWN_CHARACTERS)!)));
    }

    /// <summary>
    /// A typed report is recognised by its class. One without a class arrives as its dictionary of
    /// fields, without the event's name, so the event_type field has to identify it. If that field
    /// is missing or isn't a string, the event isn't a report.
    /// </summary>
    private static bool IsSizeReport(object stored) => stored is EventSizeOverLimitEvent ||
        (stored is IDictionary<string, object?> fields && fields.TryGetValue("event_type", out object? type) &&
            type is EventSizeOverLimitEvent.EventType);

    /// <summary>
    /// Both texts are converted, as the reason may contain quotation marks just like the batch.
    /// </summary>
    private void OnBrokenBatch(JsonLineEventsBatch batch, string reasonMessage) =>
        SendAsyncSafe(NewBrokenBatch(Quote(JsonLineEventsBatchFormatter.ToLogString(batch, SHOWN_CHARACTERS)), Quote(reasonMessage)));

    /// <summary>
    /// Writes apostrophes for quotation marks. The storage removes the backslashes before them, and one such line makes a whole batch unreadable.
    /// </summary>
    private static string Quote(string json) => json.Replace('"', '\'');
}

/// <summary>The common part of the two streams for events without classes.</summary>
public abstract class JornEventStreamBase(ISendAsyncFlow<Event> sendAsyncFlow, IEventProcessor<Event> eventProcessor,
    IJornEventStreamObserver observer, IInternalEventStateTracker eventStateTracker, ILoggerFactory loggerFactory)
    : JornEventStreamBase<Event>(sendAsyncFlow, eventProcessor, observer, eventStateTracker, loggerFactory)
{
    protected override string? GetName(Event e) => e.Name;

    protected override EventProcessorResult<Event> ProcessEvent(Event e)
    {
        // Event is a struct, so a default value has neither name nor fields, despite the
        // non-nullable types. An empty dictionary passes; only null is refused.
        if (e.Name is null)
            throw new ArgumentException("Name");
        if (e.Fields is null)
            throw new ArgumentException("Fields cannot be an empty collection.", nameof(e.Fields));
        return base.ProcessEvent(e);
    }

    /// <summary>
    /// The field names here and in the next two methods must match the fields of the typed report
    /// classes.
    /// </summary>
    protected override Event NewBatchEviction(string fileName, long size) =>
        NewEvent(BatchEvictionEvent.EventType, new("fileName", fileName), new("size", size));

    protected override Event NewEventSizeOverLimit(int size, int limit, string first64) =>
        NewEvent(EventSizeOverLimitEvent.EventType, new("size", size), new("limit", limit), new("first64", first64));

    protected override Event NewBrokenBatch(string batch, string reason) =>
        NewEvent(BrokenBatchEvent.EventType, new("batch", batch), new("reason", reason));

    /// <summary>
    /// The array selects the constructor that copies, so each report has its own dictionary for
    /// With to extend. A deleted batch thus gives fileName, size, event_uid and event_type. The
    /// type is needed as a field because the name alone isn't stored.
    /// </summary>
    private static Event NewEvent(string type, params KeyValuePair<string, object?>[] fields) =>
        new Event(type, fields).With("event_uid", Guid.NewGuid().ToString()).With("event_type", type);
}
