using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>What tells these events apart for the rest of the game.</summary>
/// <param name="Currency">What the player hits with.</param>
/// <param name="Ticket">By which the server knows the match.</param>
/// <param name="Treasure">Brings the currency on the board; nothing where it comes another way.</param>
/// <param name="Popup">The one that leads there.</param>
/// <param name="Completed">Follows the visit in which the last one has opened, and the other any other visit.</param>
public sealed record PinataTerms(
    HitKind Kind, string Currency, string Ticket, string? Treasure, string Popup, EventType Completed, EventType Back, RewardGainSource Source);
