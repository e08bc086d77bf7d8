using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <param name="Properties">What predicates may want to know of it.</param>
/// <param name="ClosesPopups">It answers to something that the player has just pressed, so nothing else may lie over it.</param>
/// <param name="Afterwards">Its popups are over, or none has come.</param>
/// <param name="EventId">The timed event that the player comes back from. Under it, its popups can be held.</param>
public sealed record Moment(
    EventType Type, Dictionary<string, object?>? Properties = null, bool ClosesPopups = false, Action? Afterwards = null,
    string EventId = "");
