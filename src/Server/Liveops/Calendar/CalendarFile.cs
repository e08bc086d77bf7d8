namespace Kestrane.Server;

/// <summary>The plan of all timed events as the content describes it. Days count from noon to noon.</summary>
/// <param name="Season">The number of days after which the plan repeats.</param>
internal sealed record CalendarFile(
    DateTimeOffset Start, int Season, Dictionary<string, EventSlot> Slots,
    List<CalendarFile.RunPlan> Runs, List<CalendarFile.DailyPlan> Daily, List<CalendarFile.OwnPlan> Own)
{
    /// <param name="Active">The number of days after which only the result is shown; 0 if there is no such time.</param>
    internal sealed record RunPlan(string Slot, List<string> Ids, List<int> Days, int Lasts, int Active = 0);

    internal sealed record DailyPlan(string Slot, string Id, string Kind);

    internal sealed record OwnPlan(string Slot, string Id, int Lasts, bool Waits = false, bool Repeats = false);
}
