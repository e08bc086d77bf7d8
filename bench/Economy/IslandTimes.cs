using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

internal static class IslandTimes
{
    /// <summary>Players finish the last of these after two and a half weeks; later islands bring nothing new.</summary>
    private const int ISLANDS = 15;

    private const int COLUMN = 32, DAYS_A_WEEK = 7, SEEDS = 3;

    /// <summary>Islands that should be finished after ten minutes, an evening, and a week and a half; then the last one.</summary>
    private static readonly int[] milestones = [1, 6, 12, ISLANDS];

    private static readonly (string Name, double GoodBridges)[] skills = [("first-timer", 6), ("regular", 8), ("expert", 9.5)];

    /// <summary>The sources of prizes besides turns, raids and buildings, with their names in the habits.</summary>
    private static readonly (string Name, string Action)[] sources =
        [("missions of the day", "a mission"), ("goods of the market", "something from the market"), ("cards from friends", "a trade"),
            ("presents of the vine", "a present from the vine"), ("results of contests", "a result")];

    public static async Task Print(int islands = ISLANDS)
    {
        Journey[] journeys = await SideBySide.Play(skills, skill => PlayToTheEnd(skill.GoodBridges, islands));

        Write("", skills.Select(skill => skill.Name));
        foreach (int island in milestones.Where(island => island <= islands))
            Write($"island {island} is done", journeys.Select(journey => Tell(journey.Islands[island - 1])));
        foreach ((string name, string action) in sources)
            Write(name, journeys.Select(journey => $"{journey.Done.GetValueOrDefault(action)}"));

        Write("island", skills.Select(_ => "turns raids   min    took"));
        for (int i = 0; i < islands; i++)
            Write($"{i + 1}", journeys.Select(journey => Tell(journey.Islands, i)));
    }

    /// <summary>Reports a player who gets stuck, and tries again with the next seed.</summary>
    private static Journey PlayToTheEnd(double goodBridges, int islands)
    {
        for (int seed = 1; ; seed++)
        {
            try
            {
                return Journey.Play(goodBridges, islands, seed);
            }
            catch (SimulationException failure) when (seed < SEEDS)
            {
                Console.Error.WriteLine(failure.Message);
            }
        }
    }

    private static void Write(string row, IEnumerable<string> cells) => SideBySide.Write(row, cells, COLUMN);

    /// <summary>Every simulated player starts in the evening.</summary>
    private static string Tell(FinishedIsland island) => island.Day == 1
        ? $"evening 1, after {island.SinceStart.TotalMinutes:0} min"
        : $"week {(island.Day - 1) / DAYS_A_WEEK + 1}, day {island.Day}";

    private static string Tell(List<FinishedIsland> islands, int i)
    {
        TimeSpan took = i == 0 ? islands[i].SinceStart : islands[i].SinceStart - islands[i - 1].SinceStart;
        string time = took.TotalDays >= 1 ? $"{took.TotalDays:0.0} d" : took.TotalHours >= 1 ? $"{took.TotalHours:0.0} h" : $"{took.TotalMinutes:0} min";
        return $"{islands[i].Turns} {islands[i].Raids,5} {islands[i].Minutes,5:0} {time,7}";
    }
}
