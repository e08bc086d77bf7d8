using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>The ids and moments that differ between the two events.</summary>
/// <param name="Currency">The code of the tools. One tool opens a place.</param>
/// <param name="Points">The code of the bar's points.</param>
/// <param name="Maps">The event's treasures on pillars.</param>
/// <param name="StateId">The key under which the device keeps the state of the board.</param>
/// <param name="Completed">The moment after the visit in which the last treasure was found. <paramref name="Back"/> follows all other visits.</param>
/// <param name="Empty">The moment at which no tools are left.</param>
public sealed record FortuneChaseTerms(
    string Currency, string Points, string[] Maps, string StateId, EventType Completed, EventType Back, EventType Empty);
