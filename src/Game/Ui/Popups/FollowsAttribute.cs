using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// Names an event that the predicate's popups may follow. All predicates of an event are asked in turn whether their popup is due;
/// <see cref="Tarnhold.PopupOrder"/> sets the order.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FollowsAttribute(EventType moment) : Attribute
{
    public EventType Moment { get; } = moment;

    /// <summary>Seconds before the first popup, in which the game shows the event itself.</summary>
    public float After { get; init; }
}
