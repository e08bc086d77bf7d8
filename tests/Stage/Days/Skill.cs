namespace Kestrane.Stage;

/// <summary>How somebody plays.</summary>
/// <param name="GoodBridges">Of ten.</param>
/// <param name="VisitsADay">Between eight in the morning and ten at night.</param>
/// <param name="LongestVisit">In minutes. Whoever runs out of energy leaves earlier.</param>
/// <param name="EveryDays">On the days between she has other things to do.</param>
public sealed record Skill(double GoodBridges = 8, int VisitsADay = 5, double LongestVisit = 8, int EveryDays = 1)
{
    private const double FIRST_HOUR = 8, LAST_HOUR = 22;

    /// <summary>When the next visit begins.</summary>
    public DateTimeOffset NextVisit(DateTimeOffset now)
    {
        DateTimeOffset today = new(now.Date, TimeSpan.Zero);
        return Enumerable.Range(0, VisitsADay).Select(HourOf).Append(24 * EveryDays + HourOf(0)).Select(today.AddHours).First(visit => visit > now);
    }

    private double HourOf(int visit) => VisitsADay == 1 ? LAST_HOUR : FIRST_HOUR + (LAST_HOUR - FIRST_HOUR) * visit / (VisitsADay - 1);
}
