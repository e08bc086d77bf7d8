namespace Kestrane.Server;

/// <summary>The day of the calendar that is open for a player.</summary>
/// <param name="Date">The date on which the day was opened.</param>
/// <param name="InRow">The day in the weekly row, from 1.</param>
/// <param name="InTotal">The day in the monthly track, from 1.</param>
/// <param name="Before">The last day of the row that a gap has ended. The gap may only have been a wrong clock's.</param>
/// <param name="Rows">The number of completed rows. <c>Months</c> is that of completed months.</param>
/// <param name="IsWelcome">Whether the row is the one for players who were away for days.</param>
internal sealed record CalendarDay(
    DateOnly Date, int InRow, int InTotal, bool IsClaimed, int Rows = 0, int Months = 0, CalendarDay? Before = null, bool IsWelcome = false)
{
    /// <summary>
    /// Returns the day that is open on a date. An unclaimed day stays open until tomorrow, because the game may show its present at midnight.
    /// After a longer gap, the row starts again; also if the last day is far in the future, because the machine's clock was wrong then. When
    /// the clock is right again, the row from before goes on.
    /// </summary>
    /// <param name="daysInRow">The length of the last day's row. <paramref name="daysInTotal"/> is that of its month.</param>
    /// <param name="welcomeAfter">The days of absence after which the row for returning players begins; 0 if there is none.</param>
    /// <param name="isStillUnset">Whether the machine's clock wasn't set on the last day either. The row from before then waits on.</param>
    public static CalendarDay On(DateOnly date, CalendarDay? last, int daysInRow, int daysInTotal, int welcomeAfter, bool isStillUnset)
    {
        if (last == null)
            return new CalendarDay(date, 1, 1, false);
        if (date <= last.Date && last.Date <= date.AddDays(1))
            return last;

        if (last.Before is { } before && before.Date <= date && date <= before.Date.AddDays(1))
            last = before with { InTotal = last.InTotal, Months = last.Months };
        if (date == last.Date)
            return last;

        int step = last.IsClaimed ? 1 : 0, inRow = last.InRow + step, inTotal = last.InTotal + step;
        bool isNewRow = inRow > daysInRow, isNewMonth = inTotal > daysInTotal, wasYesterday = last.Date == date.AddDays(-1);
        bool isBack = welcomeAfter > 0 && date.DayNumber - last.Date.DayNumber >= welcomeAfter;
        return new CalendarDay(
            date, isNewRow || !wasYesterday ? 1 : inRow, isNewMonth ? 1 : inTotal, false,
            isNewRow ? last.Rows + 1 : last.Rows, isNewMonth ? last.Months + 1 : last.Months,
            isStillUnset ? last.Before : wasYesterday ? null : last.Before?.InRow > last.InRow ? last.Before : last with { Before = null },
            isBack || (last.IsWelcome && wasYesterday && !isNewRow));
    }
}
