namespace Kestrane.Stage;

/// <summary>How well and how often a simulated player plays.</summary>
/// <param name="GoodBridges">Good bridges out of ten.</param>
/// <param name="VisitsADay">Spread between eight in the morning and ten at night.</param>
/// <param name="LongestVisit">In minutes. A visit ends earlier when the energy is used up.</param>
/// <param name="EveryDays">The player plays on every n-th day only.</param>
public sealed record Skill(double GoodBridges = 8, int VisitsADay = 5, double LongestVisit = 8, int EveryDays = 1)
{
    private const double FIRST_HOUR = 8, LAST_HOUR = 22;

    public DateTimeOffset NextVisit(DateTimeOffset now)
    {
        DateTimeOffset today = new(now.Date, TimeSpan.Zero);
        return Enumerable.Range(0, VisitsADay).Select(HourOf).Append(24 * EveryDays + HourOf(0)).Select(today.AddHours).First(visit => visit > now);
    }

    private double HourOf(int visit) => VisitsADay == 1 ? LAST_HOUR : FIRST_HOUR + (LAST_HOUR - FIRST_HOUR) * visit / (VisitsADay - 1);
}
