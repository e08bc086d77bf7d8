using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>The predicates that are asked for popups at an event, by full class name and in order.</summary>
public sealed record PopupEvent(EventType type, float beforeStartDelay, params IReadOnlyList<string> predicates)
{
    public PopupEvent(EventType type, params IEnumerable<Type> predicates)
        : this(type, 0f, [.. predicates.Select(predicate => predicate.FullName!)])
    {
    }
}
