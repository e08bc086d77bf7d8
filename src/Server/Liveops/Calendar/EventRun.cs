namespace Kestrane.Server;

/// <summary>One run of a timed event. The same run always has the same dates: what players have seen hangs on them.</summary>
/// <param name="Id">The name by which the game asks for the event.</param>
/// <param name="ConfigId">Tells this run apart from all others.</param>
/// <param name="Season">The number of the season in which it begins.</param>
/// <param name="ActiveEnd">When only the result is left to see.</param>
internal sealed record EventRun(
    string Id, string ConfigId, EventSlot Slot, int Season, DateTimeOffset Start, DateTimeOffset End, DateTimeOffset ActiveEnd)
{
    public bool IsFirstDay(DateTimeOffset now) => now < Start.AddDays(1);
}
