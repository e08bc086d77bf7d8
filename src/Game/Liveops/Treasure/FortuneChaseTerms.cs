using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>What tells the two events apart for the rest of the game.</summary>
/// <param name="Currency">One of it opens a place.</param>
/// <param name="Points">Those of its bar, as pictures and flights know them.</param>
/// <param name="Maps">Its treasures on pillars.</param>
/// <param name="StateId">Under which the device keeps how the board looks.</param>
/// <param name="Completed">Follows the visit in which the last treasure was found, and the other any other visit.</param>
/// <param name="Empty">There is nothing left to dig with.</param>
public sealed record FortuneChaseTerms(
    string Currency, string Points, string[] Maps, string StateId, EventType Completed, EventType Back, EventType Empty);
