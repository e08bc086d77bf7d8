using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>
/// A moment of the game that the popups of this predicate may follow. All that follow the same moment are asked one after the
/// other, each whether it is due; <see cref="Tarnhold.PopupOrder"/> says in which order.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class FollowsAttribute(EventType moment) : Attribute
{
    public EventType Moment { get; } = moment;

    /// <summary>Seconds that the game takes for the moment itself, before the first popup of all.</summary>
    public float After { get; init; }
}
