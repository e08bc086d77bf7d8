/*
 * Limits events separately for each name. Process finds or creates the name's RateLimiterElement
 * and stops the event if CanProcess refuses it. The element gets the two short-circuit callbacks,
 * which derived classes implement and from which they can send events of their own through Emit.
 * Counters are never removed, so one remains for every name seen.
 */
using System.Collections.Concurrent;

namespace Jorn.Events.Processing;

public interface IRateLimiter<T> : IEventProcessor<T>
{
    /// <summary>Sets limits by event name. Names that aren't listed keep their limits.</summary>
    void SetCustomRateLimits(IReadOnlyDictionary<string, double> customRateLimits);
}

/// <summary>Stops the events of a name while there are too many of them.</summary>
public abstract class RateLimiterBase<T> : IRateLimiter<T>
{
    /// <summary>
    /// Nameless events share one counter under this key, and BlackListFilterBase looks them up by
    /// the same word.
    /// </summary>
    internal const string NAMELESS = "NULL";

    private readonly double rateLimit;
    private readonly int timeSlotsCount;
    private readonly TimeSpan shortCircuitWaitTime;
    private readonly ConcurrentDictionary<string, RateLimiterElement> counters = [];
    private IReadOnlyDictionary<string, double> customRateLimits;

    protected RateLimiterBase(
        double rateLimit, int timeSlotsCount, TimeSpan shortCircuitWaitTime, IReadOnlyDictionary<string, double>? customRateLimits)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(timeSlotsCount, 1);
        this.rateLimit = rateLimit;
        this.timeSlotsCount = timeSlotsCount;
        this.shortCircuitWaitTime = shortCircuitWaitTime;
        this.customRateLimits = customRateLimits ?? new Dictionary<string, double>();
    }

    public event Action<T>? ServiceEvent;

    public void SetCustomRateLimits(IReadOnlyDictionary<string, double> customRateLimits)
    {
        ArgumentNullException.ThrowIfNull(customRateLimits);
        // Stored before the loop, so a counter whose creation starts meanwhile already reads the
        // new limits. An unlisted name that has no counter yet will get rateLimit.
        this.customRateLimits = customRateLimits;
        foreach ((string name, double limit) in customRateLimits)
            counters.GetValueOrDefault(name)?.UpdateRateLimit(limit);
    }

    public EventProcessorResult<T> Process(T sourceEvent)
    {
        // When first events of a name arrive together, the factory may run more than once, but
        // only one element is kept.
        RateLimiterElement counter = counters.GetOrAdd(ExtractName(sourceEvent) ?? NAMELESS, name => new RateLimiterElement(name,
            customRateLimits.TryGetValue(name, out double limit) ? limit : rateLimit,
            timeSlotsCount, shortCircuitWaitTime, OnOpenShortCircuit, OnCloseShortCircuit));
        return new EventProcessorResult<T>(!counter.CanProcess(), sourceEvent);
    }

    public void Dispose() => GC.SuppressFinalize(this);

    protected abstract void OnOpenShortCircuit(string eventKey, double currentRate);
    protected abstract void OnCloseShortCircuit(string eventKey, double currentRate, TimeSpan duration);
    protected abstract string? ExtractName(T sourceEvent);

    protected void Emit(T e) => ServiceEvent?.Invoke(e);
}
