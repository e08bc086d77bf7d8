namespace Kestrane.Server;

/// <summary>The day of the calendar that is open for a player.</summary>
/// <param name="Date">The date on which the day was opened.</param>
/// <param name="InRow">Day of the weekly row, from 1.</param>
/// <param name="InTotal">Day of the monthly track, from 1.</param>
/// <param name="Rows">Rows that were completed before, and months.</param>
internal sealed record CalendarDay(DateOnly Date, int InRow, int InTotal, bool IsClaimed, int Rows = 0, int Months = 0)
{
    /// <summary>
    /// The day that is open on a date. An unclaimed day waits until tomorrow, because its present may be on the screen at
    /// midnight; a longer gap starts the row anew. So does a day far ahead, from before the machine's clock was put right.
    /// </summary>
    /// <param name="daysInRow">The length of the row that the last day belongs to, and of its month.</param>
    public static CalendarDay On(DateOnly date, CalendarDay? last, int daysInRow, int daysInTotal)
    {
        if (last == null)
            return new CalendarDay(date, 1, 1, false);
        if (date <= last.Date && last.Date <= date.AddDays(1))
            return last;

        int step = last.IsClaimed ? 1 : 0, inRow = last.InRow + step, inTotal = last.InTotal + step;
        bool isNewRow = inRow > daysInRow, isNewMonth = inTotal > daysInTotal, wasYesterday = last.Date == date.AddDays(-1);
        return new CalendarDay(
            date, isNewRow || !wasYesterday ? 1 : inRow, isNewMonth ? 1 : inTotal, false,
            isNewRow ? last.Rows + 1 : last.Rows, isNewMonth ? last.Months + 1 : last.Months);
    }
}
