using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Which predicates a moment of the game asks for popups, by their full class names and in their order.</summary>
public sealed record PopupEvent(EventType type, float beforeStartDelay, params IReadOnlyList<string> predicates)
{
    public PopupEvent(EventType type, params IEnumerable<Type> predicates)
        : this(type, 0f, [.. predicates.Select(predicate => predicate.FullName!)])
    {
    }
}
