using Vantry;

namespace Jorn.Events.Processing;

public sealed class EventRateLimiter(double rateLimit, int timeSlotsCount, TimeSpan shortCircuitWaitTime,
    IReadOnlyDictionary<string, double>? customRateLimits, ILoggerFactory loggerFactory)
    : RateLimiterBase<Event>(rateLimit, timeSlotsCount, shortCircuitWaitTime, customRateLimits)
{
    private readonly Logger log = loggerFactory.GetLogger(nameof(EventRateLimiter));

    protected override string? ExtractName(Event sourceEvent) => sourceEvent.Name;

    protected override void OnOpenShortCircuit(string eventKey, double currentRate)
    {
        log.Trace($"OnOpenShortCircuit for {eventKey}, rate = {currentRate}");
        Emit(NewEvent(CircuitEventConst.CircuitOpen, eventKey, currentRate));
    }

    protected override void OnCloseShortCircuit(string eventKey, double currentRate, TimeSpan duration)
    {
        log.Trace($"OnCloseShortCircuit for {eventKey}, rate = {currentRate}, duration = {duration}");
        Emit(NewEvent(CircuitEventConst.CircuitClose, eventKey, currentRate).With("circuitOpenDurationMs", duration.TotalMilliseconds));
    }

    private static Event NewEvent(string type, string eventKey, double currentRate) => new("",
    [
        new("eventType", type),
        new("shortCircuitedEvent", eventKey),
        new("avgEventCountPerSec", currentRate)
    ]);
}

public sealed class TypedEventRateLimiter(double rateLimit, int timeSlotsCount, TimeSpan shortCircuitWaitTime,
    IReadOnlyDictionary<string, double>? customRateLimits, ILoggerFactory loggerFactory)
    : RateLimiterBase<ITypedEvent>(rateLimit, timeSlotsCount, shortCircuitWaitTime, customRateLimits)
{
    private readonly Logger log = loggerFactory.GetLogger(nameof(TypedEventRateLimiter));

    protected override string? ExtractName(ITypedEvent sourceEvent) => sourceEvent.event_type;

    protected override void OnOpenShortCircuit(string eventKey, double currentRate)
    {
        log.Trace($"OnOpenShortCircuit for {eventKey}, rate = {currentRate}");
        Emit(new CircuitOpen(eventKey, currentRate));
    }

    protected override void OnCloseShortCircuit(string eventKey, double currentRate, TimeSpan duration)
    {
        log.Trace($"OnCloseShortCircuit for {eventKey}, rate = {currentRate}, duration = {duration}");
        Emit(new CircuitClose(eventKey, currentRate, duration.TotalMilliseconds));
    }
}
