using Kestrane.Server;
using Kestrane.Stage;

namespace Kestrane.Bench.Economy;

/// <summary>Shows how long players with different bets need for the islands, and whether that is as it should be.</summary>
internal static class IslandTimes
{
    public const int ISLANDS = 19, LIVES = 5;

    private const int COLUMN = 30;

    private static readonly (string Name, Daring Daring)[] players =
        [("least bets", Daring.Least), ("usual bets", Daring.InTime), ("highest bets", Daring.Most)];

    /// <summary>Returns whether all demands are met.</summary>
    /// <param name="islands">The number of islands to finish. The content may have fewer.</param>
    /// <param name="lives">The number of journeys of each player.</param>
    public static async Task<bool> Print(int islands = ISLANDS, int lives = LIVES)
    {
        islands = Math.Min(islands, new Content(TestContent.Original).Get<IslandsFile>("islands").MaxLevel - 1);
        Journey[][] journeys = await Task.WhenAll(Enumerable.Range(0, lives)
            .Select(life => SideBySide.Play(players, player => PlayToTheEnd(player.Daring, islands, 1 + life * 100))));
        Lives[] all = [.. players.Select((player, i) => new Lives(player.Name, [.. journeys.Select(life => life[i])]))];
        SideBySide.Write("", all.Select(player => player.Name), COLUMN);
        SideBySide.Write("island", all.Select(_ => "energy turns   min  done on day"), COLUMN);
        for (int island = 1; island <= islands; island++)
            SideBySide.Write($"{island}", all.Select(player => Tell(player, island)), COLUMN);
        Console.WriteLine();
        return new Demands(all, islands, areKept: TestContent.Chosen == null).Print();
    }

    /// <summary>Reports a player who gets stuck, and begins again with another seed.</summary>
    private static Journey PlayToTheEnd(Daring daring, int islands, int firstSeed)
    {
        const int ATTEMPTS = 3;
        for (int seed = firstSeed; ; seed++)
        {
            try
            {
                return Journey.Play(daring, islands, seed);
            }
            catch (SimulationException failure) when (seed < firstSeed + ATTEMPTS)
            {
                Console.Error.WriteLine(failure.Message);
            }
        }
    }

    private static string Tell(Lives player, int island) =>
        $"{player.Energy(island),6:0} {player.Turns(island),5:0} {player.Minutes(island),5:0} {player.DayOfLevel(island + 1),12:0.#}";
}
