/*
 * Stops events whose name is on a replaceable list. Process looks up the name that ExtractName
 * reads, and the sealed classes differ only in where they read it.
 */
namespace Jorn.Events.Processing;

public interface IBlackListFilter<T> : IEventProcessor<T>
{
    /// <summary>Replaces the list, from the next event on.</summary>
    void SetBlackList(ICollection<string> blackList);
}

/// <summary>Stops events whose names are on a list.</summary>
public abstract class BlackListFilterBase<T>(ICollection<string>? blackList) : QuietEventProcessor<T>, IBlackListFilter<T>
{
    /// <summary>
    /// Kept by reference, so the collection's own comparison rules apply. Null at construction
    /// blocks nothing.
    /// </summary>
    private ICollection<string> blackList = blackList ?? [];

    public void SetBlackList(ICollection<string> blackList)
    {
        ArgumentNullException.ThrowIfNull(blackList);
        this.blackList = blackList;
    }

    /// <summary>
    /// An event without a name is looked up as "NULL", so listing that word stops nameless events.
    /// </summary>
    public override EventProcessorResult<T> Process(T sourceEvent) =>
        new(blackList.Contains(ExtractName(sourceEvent) ?? RateLimiterBase<T>.NAMELESS), sourceEvent);

    protected abstract string? ExtractName(T sourceEvent);
}

public sealed class EventBlackListFilter(ICollection<string>? blackList) : BlackListFilterBase<Event>(blackList)
{
    protected override string? ExtractName(Event sourceEvent) => sourceEvent.Name;
}

public sealed class TypedEventBlackListFilter(ICollection<string>? blackList) : BlackListFilterBase<ITypedEvent>(blackList)
{
    protected override string? ExtractName(ITypedEvent sourceEvent) => sourceEvent.event_type;
}
