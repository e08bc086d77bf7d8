using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The day of the calendar that is open for a player.</summary>
/// <param name="Date">The date on which the day was opened.</param>
/// <param name="InRow">The day in the weekly row, from 1.</param>
/// <param name="InTotal">The day in the monthly track, from 1.</param>
/// <param name="Before">The day that was open before. What came after it may only have been a wrong clock's.</param>
/// <param name="Rows">The number of completed rows. <c>Months</c> is that of completed months.</param>
/// <param name="IsWelcome">Whether the row is the one for players who were away for days.</param>
internal sealed record CalendarDay(
    DateOnly Date, int InRow, int InTotal, bool IsClaimed, int Rows = 0, int Months = 0, CalendarDay? Before = null, bool IsWelcome = false)
{
    /// <summary>With this many, a machine can start several times with a wrong clock, each time another one.</summary>
    private const int DAYS_KEPT = 10;

    /// <summary>This day and the ones before, the last opened first. There is one for each date.</summary>
    [JsonIgnore]
    public IEnumerable<CalendarDay> All => Before == null ? [this] : Before.All.Prepend(this);

    /// <summary>
    /// Returns the day that is open on a date. An unclaimed day stays open until tomorrow, because the game may show its present at midnight.
    /// After a longer gap, the row starts again. Days of a wrong clock are no gap: when it is right again, the row from before goes on.
    /// </summary>
    /// <param name="daysInRow">Returns the length of a day's row.</param>
    /// <param name="daysInTotal">The length of this day's month.</param>
    /// <param name="welcomeAfter">The days of absence after which the row for returning players begins; 0 if there is none.</param>
    public CalendarDay On(DateOnly date, Func<CalendarDay, int> daysInRow, int daysInTotal, int welcomeAfter)
    {
        CalendarDay[] known = [.. All];
        CalendarDay last = known.Where(day => day.Date < date).MaxBy(day => day.Date) ?? this;
        bool wasYesterday = last.Date == date.AddDays(-1);
        CalendarDay next = last.Next(date, daysInRow(last), wasYesterday, welcomeAfter);

        // A wrong clock may have opened the date already, in a row of its own.
        CalendarDay? opened = Array.Find(known, day => day.Date == date && !(wasYesterday && day.IsBehind(next)))
            ?? (wasYesterday ? null : Array.Find(known, day => day.Date == date.AddDays(1)));
        if (opened == this)
            return this;

        // The month goes on with each present, whatever the date.
        CalendarDay open = opened ?? next, counted = open.IsClaimed ? known.First(day => day.IsClaimed) : this;
        int inTotal = counted.InTotal + (counted.IsClaimed && !open.IsClaimed ? 1 : 0);
        bool isNewMonth = inTotal > daysInTotal && !open.IsClaimed;
        return open with
        {
            InTotal = isNewMonth ? 1 : inTotal,
            Months = isNewMonth ? counted.Months + 1 : counted.Months,
            Before = known.Where(day => day.Date != open.Date).Take(DAYS_KEPT - 1).Reverse()
                .Aggregate((CalendarDay?)null, (before, day) => day with { Before = before }),
        };
    }

    private CalendarDay Next(DateOnly date, int daysInRow, bool wasYesterday, int welcomeAfter)
    {
        int inRow = IsClaimed ? InRow + 1 : InRow;
        bool isNewRow = inRow > daysInRow, isBack = welcomeAfter > 0 && date.DayNumber - Date.DayNumber >= welcomeAfter;
        return new CalendarDay(
            date, isNewRow || !wasYesterday ? 1 : inRow, InTotal, false, isNewRow ? Rows + 1 : Rows, Months,
            IsWelcome: isBack || (IsWelcome && wasYesterday && !isNewRow));
    }

    private bool IsBehind(CalendarDay other) => Rows < other.Rows || (Rows == other.Rows && InRow < other.InRow);
}
