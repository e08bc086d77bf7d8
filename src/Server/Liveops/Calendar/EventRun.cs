namespace Kestrane.Server;

/// <summary>A run of a timed event. Its dates must never change, because players' progress is stored by them.</summary>
/// <param name="Id">The name by which the game asks for the event.</param>
/// <param name="ConfigId">Identifies the run among all runs of all events.</param>
/// <param name="Season">The number of the season in which it begins.</param>
/// <param name="ActiveEnd">The time from which only the result is shown.</param>
internal sealed record EventRun(
    string Id, string ConfigId, EventSlot Slot, int Season, DateTimeOffset Start, DateTimeOffset End, DateTimeOffset ActiveEnd)
{
    public bool IsFirstDay(DateTimeOffset now) => now < Start.AddDays(1);
}
