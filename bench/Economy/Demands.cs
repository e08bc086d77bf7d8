namespace Kestrane.Bench.Economy;

/// <summary>What the economy has to keep, with the measured figure of each player.</summary>
/// <param name="areKept">False for other content, which may be as quick or slow as its author likes: only the figures are shown.</param>
internal sealed class Demands(IReadOnlyList<Lives> players, int islands, bool areKept)
{
    private const int COLUMN = 14;
    private const double NEARLY_ALL = 0.8;

    /// <summary>From here on, players come and go with their energy. On the islands before, the first evening depends on the bet.</summary>
    private const int FIRST_AFTER_THE_EVENING = 7;

    private bool areMet = true;

    /// <summary>Prints all that the journeys were long enough for. Returns whether everything is as it should be.</summary>
    public bool Print()
    {
        SideBySide.Write("demand", players.Select(player => player.Name), COLUMN);
        Each(2, "first without energy, minute", player => player.FirstMinuteWithoutEnergy, 25, 60);
        Each(3, "later visits without energy", player => player.VisitsWithoutEnergy, NEARLY_ALL, 1);
        OnDay(7, 1, 1);
        OnDay(10, 3, 4);
        OnDay(12, 6, 7);
        OnDay(15, 15, 17);
        OnDay(20, 48, 56);

        // Before, a single high bet may pay for a whole island.
        if (islands > 1)
            Each(2, "most energy beside the last island", player => MostGrowth(player, 2), 0, 2);
        if (islands > FIRST_AFTER_THE_EVENING)
            Each(3, "the same, from island 8 on", player => MostGrowth(player, FIRST_AFTER_THE_EVENING + 1), 0, 2);
        if (islands >= FIRST_AFTER_THE_EVENING)
            Each(3, "time beside the quickest player", LatestBesideOthers, 1, 1.5);
        if (islands >= 9)
            Each(3, "visits with a house, to island 9", player => player.VisitsWithHouses, NEARLY_ALL, 1);
        if (islands >= 14)
            Each(3, "houses a day, islands 10 to 14", player => player.HousesADay, 1, double.PositiveInfinity);
        if (islands > 15)
            Each(3, "houses a day, from island 15 on", player => player.LateHousesADay, 0.5, double.PositiveInfinity);
        return areMet;
    }

    private void OnDay(int level, int from, int to)
    {
        if (islands >= level - 1)
            Each(3, $"level {level} is reached on day", player => player.DayOfLevel(level), from, to);
    }

    /// <param name="bound">The number of players for whom it is a demand: the first ones.</param>
    private void Each(int bound, string demand, Func<Lives, double> figure, double least, double most)
    {
        bool isMet = players.Take(bound).All(player => figure(player) >= least && figure(player) <= most);
        areMet &= isMet || !areKept;
        string range = double.IsInfinity(most) ? $"at least {least:0.#}" : least == 0 ? $"at most {most:0.#}" : $"{least:0.#} to {most:0.#}";
        IEnumerable<string> figures = players.Select(player => Tell(figure(player)));
        SideBySide.Write(demand, areKept ? figures.Append($"{range}: {(isMet ? "ok" : "MISSED")}") : figures, COLUMN);
    }

    /// <summary>What a player never does has no figure, such as running out of energy.</summary>
    private static string Tell(double figure) => double.IsFinite(figure) ? $"{figure:0.0#}" : "never";

    private double MostGrowth(Lives player, int first) =>
        Enumerable.Range(first, islands - first + 1).Max(island => player.Energy(island) / player.Energy(island - 1));

    private double LatestBesideOthers(Lives player) =>
        Enumerable.Range(FIRST_AFTER_THE_EVENING, islands - FIRST_AFTER_THE_EVENING + 1)
            .Max(island => player.Days(island) / players.Min(other => other.Days(island)));
}
