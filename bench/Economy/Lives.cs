namespace Kestrane.Bench.Economy;

/// <summary>Several journeys of one kind of player. All figures are medians, because a single life depends on luck.</summary>
internal sealed record Lives(string Name, IReadOnlyList<Journey> Journeys)
{
    private const int LAST_WITH_QUICK_HOUSES = 9, LAST_WITH_DAILY_HOUSES = 14;

    public double Energy(int island) => Median(journey => journey.Islands[island - 1].Energy);
    public double Turns(int island) => Median(journey => journey.Islands[island - 1].Turns);
    public double Minutes(int island) => Median(journey => journey.Islands[island - 1].Minutes);
    public double Days(int island) => Median(journey => journey.Islands[island - 1].SinceStart.TotalDays);

    /// <summary>The day on which the player comes to this level, from 1 on.</summary>
    public double DayOfLevel(int level) => Median(journey => journey.Islands[level - 2].Day);

    public double FirstMinuteWithoutEnergy => Median(journey => journey.FirstMinuteWithoutEnergy);

    /// <summary>The share of the visits after the first day in which the energy ran out.</summary>
    public double VisitsWithoutEnergy => Median(journey => Share(journey.Visits.Where(visit => visit.Day > 1), visit => visit.HasRunOut));

    /// <summary>The share of the visits up to the ninth island that brought a new building.</summary>
    public double VisitsWithHouses =>
        Median(journey => Share(journey.Visits.Where(visit => visit.Level <= LAST_WITH_QUICK_HOUSES), visit => visit.Buildings > 0));

    /// <summary>New buildings a day on the islands from the tenth to the fourteenth.</summary>
    public double HousesADay => Median(journey => HousesOn(journey, LAST_WITH_QUICK_HOUSES + 1, LAST_WITH_DAILY_HOUSES));

    /// <summary>New buildings a day on the islands after the fourteenth.</summary>
    public double LateHousesADay => Median(journey => HousesOn(journey, LAST_WITH_DAILY_HOUSES + 1, int.MaxValue));

    private double Median(Func<Journey, double> figure)
    {
        double[] sorted = [.. Journeys.Select(figure).Order()];
        return sorted.Length == 0 ? double.NaN : (sorted[(sorted.Length - 1) / 2] + sorted[sorted.Length / 2]) / 2;
    }

    private static double Share(IEnumerable<Visit> visits, Func<Visit, bool> isSo) =>
        visits.Select(visit => isSo(visit) ? 1.0 : 0).DefaultIfEmpty(double.NaN).Average();

    private static double HousesOn(Journey journey, int from, int to)
    {
        Visit[] visits = [.. journey.Visits.Where(visit => visit.Level >= from && visit.Level <= to)];
        return visits.Length == 0 ? double.NaN : visits.Sum(visit => visit.Buildings) / (double)(visits[^1].Day - visits[0].Day + 1);
    }
}
