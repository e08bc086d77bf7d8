namespace Kestrane.Server;

/// <summary>The day of the calendar that is open for a player.</summary>
/// <param name="Date">The date on which the day was opened.</param>
/// <param name="InRow">Day of the weekly row, from 1 to 7.</param>
/// <param name="InTotal">Day of the monthly track, from 1 to 28.</param>
internal sealed record CalendarDay(DateOnly Date, int InRow, int InTotal, bool IsClaimed)
{
    private const int DAYS_IN_ROW = 7, DAYS_IN_TOTAL = 28;

    /// <summary>
    /// The day that is open on a date. An unclaimed day waits until tomorrow, because its present may be on the screen at
    /// midnight; a longer gap starts the row anew. So does a day far ahead, from before the machine's clock was put right.
    /// </summary>
    public static CalendarDay On(DateOnly date, CalendarDay? last)
    {
        if (last == null)
            return new CalendarDay(date, 1, 1, false);
        if (date <= last.Date && last.Date <= date.AddDays(1))
            return last;

        bool wasYesterday = last.Date == date.AddDays(-1);
        int step = last.IsClaimed ? 1 : 0;
        return new CalendarDay(
            date, wasYesterday ? (last.InRow - 1 + step) % DAYS_IN_ROW + 1 : 1, (last.InTotal - 1 + step) % DAYS_IN_TOTAL + 1, false);
    }
}
