using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

/// <summary>Shows whether the calendar leaves players in peace when they start the game, and whether they get to the end of what it brings.</summary>
internal static class SeasonFigures
{
    /// <summary>The days of a season and of the start of the next one.</summary>
    private const int DAYS = 40;

    private const int COLUMN = 12;

    /// <summary>Starts with this many popups or more are counted together.</summary>
    private const int MANY = 4;

    private static readonly (string Name, Skill Skill, int Level)[] players =
    [
        ("regular", new Skill(), 14), ("first-timer", new Skill(GoodBridges: 6), 14), ("newcomer", new Skill(), 1),
        ("rare player", new Skill(VisitsADay: 1, EveryDays: 3), 14),
    ];

    public static async Task Print(int seed)
    {
        Season[] seasons = await SideBySide.Play(players, player => Season.Play(player.Skill, DAYS, player.Level, seed));

        Write("popups at a start", players.Select(player => player.Name));
        for (int popups = 0; popups <= MANY; popups++)
            Write(popups < MANY ? $"{popups}" : "more", seasons.Select(season => Tell(season.Starts, popups)));

        Write("had all, before the end", players.Select(_ => ""));
        foreach (string run in seasons.SelectMany(season => season.Runs.Keys).Distinct().OrderBy(run => run[^8..]))
            Write(run, seasons.Select(season => season.Runs.TryGetValue(run, out TimeSpan? left)
                ? left is { } days ? $"{days.TotalDays:0.0} d" : "never" : "-"));
    }

    private static string Tell(List<int> starts, int popups) =>
        $"{starts.Count(start => Math.Min(start, MANY) == popups) / (double)starts.Count:0 %}";

    private static void Write(string row, IEnumerable<string> cells) => SideBySide.Write(row, cells, COLUMN);
}
