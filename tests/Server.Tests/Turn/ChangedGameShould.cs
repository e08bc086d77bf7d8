namespace Kestrane.Server.Tests;

public class ChangedGameShould(ITestOutputHelper output)
{
    /// <summary>
    /// The limit is the first hundred steps, the steps that the islands bring, and a single loan. A server that believed this game would
    /// have paid thousands of steps by then.
    /// </summary>
    [Fact]
    public async Task GetNoMoreThanItsEnergyIsWorth()
    {
        await using RunningServer server = await RunningServer.Start();
        var game = new ChangedGame(await server.LogIn());

        await game.Play(calls: 2000);
        output.WriteLine($"Level {game.Level}, {game.Coins:N0} coins, {game.Steps:N0} steps");
        Assert.InRange(game.Steps, 100, 1000);
    }

    /// <summary>
    /// The changed game bets high where it knows of energy and 1 elsewhere, skips up to three pillars at once, and buys steps with its
    /// gems. An honest game plays some 170 steps from a hundred.
    /// </summary>
    [Fact]
    public async Task RunOutOfEnergyAlthoughItKnowsThePillars()
    {
        const int MOST_TURNS = 5000;
        string[] energy = ["steps", "gems", "shield"];
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        (int turns, long paid) = await server.Look(player, record =>
        {
            record.Level = 10;
            Turns board = server.Get<Turns>();
            Queue<string> pillars = [];
            long paid = 0;
            int turn = 0;
            for (; turn < MOST_TURNS && record.Balances["ST"] > 0; turn++)
            {
                if (pillars.Count == 0)
                    pillars = new Queue<string>(server.Get<Outcomes>().Ahead(record).Select(outcome => outcome.Id));
                for (int passed = pillars.Take(4).ToList().FindIndex(energy.Contains); passed > 0; passed--)
                    pillars.Dequeue();

                string found = pillars.Dequeue();
                TurnReply reply = board.ProcessTurn(record, new TurnRequest($"{turn}", energy.Contains(found) ? 100 : 1, [new(found, 1)]));
                reply.NextItems.ForEach(outcome => pillars.Enqueue(outcome.Id));
                paid += record.Read<List<Turn>>("turns")![^1].Bet;
                if (record.Balances["GM"] >= 25)
                {
                    record.Balances.Take("GM", 25);
                    record.Balances.Add("ST", 50);
                }
            }
            return (turn, paid);
        });

        output.WriteLine($"{turns} turns, {paid:N0} steps");
        Assert.InRange(paid, 100, 5000);
    }
}
