using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

/// <summary>A simulated player's way through the islands, and how often each action was done.</summary>
internal sealed class Journey
{
    private const double LONGEST_VISIT = 25;

    /// <summary>The name that habits give to each step of a raid.</summary>
    private const string RAID = "a raid";

    public List<FinishedIsland> Islands { get; } = [];

    /// <summary>How often each action was done, by its name in the habits.</summary>
    public Dictionary<string, int> Done { get; } = [];

    /// <param name="goodBridges">The number of good bridges out of ten.</param>
    public static Journey Play(double goodBridges, int islands, int seed)
    {
        var journey = new Journey();
        using var player = new SimulatedPlayer(seed, new Skill(goodBridges, LongestVisit: LONGEST_VISIT)) { HasEqualBooks = false };
        DateTimeOffset start = player.Now, before = start;
        (int turns, int raids, double minutes, int level) = (0, 0, 0, player.Player.Level);
        string last = "";
        player.OnActed += action =>
        {
            raids += action == RAID && last != RAID ? 1 : 0;
            last = action;
            journey.Done[action] = journey.Done.GetValueOrDefault(action) + 1;

            // A gap that is longer than any action means that the player was away, and doesn't count.
            double passed = (player.Now - before).TotalMinutes;
            minutes += passed < LONGEST_VISIT ? passed : 0;
            before = player.Now;
            if (player.Player.Level == level)
                return;

            int played = player.Player.statistics["steps"];
            journey.Islands.Add(new FinishedIsland(level, played - turns, raids, minutes, player.Now - start, player.Day));
            (turns, raids, minutes, level) = (played, 0, 0, player.Player.Level);
        };

        while (journey.Islands.Count < islands)
            player.PlayDays(1);
        return journey;
    }
}
