using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The ids and moments that differ between these events.</summary>
/// <param name="Currency">The code of the tools.</param>
/// <param name="Ticket">The server's name for the match.</param>
/// <param name="Treasure">The treasure on pillars that brings tools.</param>
/// <param name="Popup">The popup that leads to the event.</param>
/// <param name="Completed">
/// The moment after the visit in which the last toy was opened. <paramref name="Back"/> follows all other visits. Events may share them.
/// </param>
public sealed record PinataTerms(
    HitKind Kind, string Currency, string Ticket, string Treasure, string Popup, EventType Completed = EventType.PinataEventCompleted,
    EventType Back = EventType.BackFromPinata, RewardGainSource Source = RewardGainSource.Pinata);
