using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Ombrix;

/// <summary>Which popups may follow a moment of the game, in their order.</summary>
public sealed record PopupEvent(EventType type, float beforeStartDelay, params IReadOnlyList<string> predicates);
