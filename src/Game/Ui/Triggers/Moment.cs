using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <param name="Properties">Details that predicates may use.</param>
/// <param name="ClosesPopups">Closes all open popups first, because the player has just caused this event.</param>
/// <param name="Afterwards">Called when the event's popups have closed, or none was due.</param>
/// <param name="EventId">The timed event that the player returns from. Its popups can be paused under this id.</param>
public sealed record Moment(
    EventType Type, Dictionary<string, object?>? Properties = null, bool ClosesPopups = false, Action? Afterwards = null,
    string EventId = "")
{
    /// <summary>A property: something is missing where the player has only just arrived, and hasn't asked for it.</summary>
    public const string ON_ARRIVAL = "on_arrival";
}
