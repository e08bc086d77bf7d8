using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

/// <summary>Shows whether the islands take as long as they are meant to.</summary>
internal static class IslandTimes
{
    private const double LONGEST_VISIT = 25;

    /// <summary>It takes a week, and nothing new comes after it.</summary>
    private const int ISLANDS = 15;

    private static readonly (string Name, double GoodBridges)[] SKILLS = [("first-timer", 6), ("regular", 8), ("expert", 9.5)];

    public static async Task Print(int islands = ISLANDS)
    {
        // Each on a thread of its own, as a game needs it.
        List<FinishedIsland>[] runs = await Task.WhenAll(SKILLS.Select(skill =>
            Task.Factory.StartNew(() => Play(skill.GoodBridges, islands), default, TaskCreationOptions.LongRunning, TaskScheduler.Default)));

        Console.WriteLine("island | " + string.Join(" | ", SKILLS.Select(skill => $"{skill.Name,-11} turns   min    took")));
        for (int i = 0; i < runs[0].Count; i++)
            Console.WriteLine($"{i + 1,6} | " + string.Join(" | ", runs.Select(run => Cell(run, i))));
    }

    private static string Cell(List<FinishedIsland> run, int i)
    {
        FinishedIsland island = run[i];
        TimeSpan took = i == 0 ? island.SinceStart : island.SinceStart - run[i - 1].SinceStart;
        string time = took.TotalDays >= 1 ? $"{took.TotalDays:0.0} d" : took.TotalHours >= 1 ? $"{took.TotalHours:0.0} h" : $"{took.TotalMinutes:0} min";
        return $"{island.Turns,17} {island.Minutes,5:0} {time,7}";
    }

    private static List<FinishedIsland> Play(double goodBridges, int islands)
    {
        using var player = new SimulatedPlayer(skill: new Skill(goodBridges, LongestVisit: LONGEST_VISIT));
        List<FinishedIsland> finished = [];
        DateTimeOffset start = player.Now, before = start;
        (int turns, double minutes, int level) = (0, 0, player.Player.Level);
        player.OnActed += _ =>
        {
            // Longer than any action: she was away.
            double passed = (player.Now - before).TotalMinutes;
            minutes += passed < LONGEST_VISIT ? passed : 0;
            before = player.Now;
            if (player.Player.Level == level)
                return;

            int played = player.Player.statistics["steps"];
            finished.Add(new FinishedIsland(level, played - turns, minutes, player.Now - start));
            (turns, minutes, level) = (played, 0, player.Player.Level);
        };

        while (finished.Count < islands)
            player.PlayDays(1);
        return finished[..islands];
    }
}
