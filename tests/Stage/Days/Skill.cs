namespace Kestrane.Stage;

/// <summary>How well and how often the simulated player plays.</summary>
/// <param name="GoodBridges">The number of good bridges out of ten.</param>
/// <param name="VisitsADay">The number of visits, spread between eight in the morning and ten at night.</param>
/// <param name="LongestVisit">In minutes. A visit ends earlier when the energy is used up.</param>
/// <param name="EveryDays">The number of days between two days with visits; 1 for visits on every day.</param>
/// <param name="Daring">Which bets the player chooses.</param>
public sealed record Skill(double GoodBridges = 8, int VisitsADay = 5, double LongestVisit = 8, int EveryDays = 1, Daring Daring = Daring.InTime)
{
    private const double FIRST_HOUR = 8, LAST_HOUR = 22;

    public DateTimeOffset NextVisit(DateTimeOffset now)
    {
        DateTimeOffset today = new(now.Date, TimeSpan.Zero);
        return Enumerable.Range(0, VisitsADay).Select(HourOf).Append(24 * EveryDays + HourOf(0)).Select(today.AddHours).First(visit => visit > now);
    }

    private double HourOf(int visit) => VisitsADay == 1 ? LAST_HOUR : FIRST_HOUR + (LAST_HOUR - FIRST_HOUR) * visit / (VisitsADay - 1);
}
