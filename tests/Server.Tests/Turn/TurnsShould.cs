using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Server.Tests;

public class TurnsShould
{
    private static readonly int[] bets = [1, 2, 3, 5, 10, 15, 25, 50, 100];

    /// <summary>The game never waits for the server's amounts, so one coin of difference would stay until the next start.</summary>
    [Fact]
    public async Task ArriveAtTheGamesOwnAmounts()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["ST"] = 100_000);
        MirroredBank bank = await MirroredBank.Of(player);
        var pillars = new Queue<Outcome>((await player.Call<Outcomes>("GetFromBucket")).Items);
        var luck = new Random(RunningServer.Seed);

        for (int turn = 0; turn < 200; turn++)
        {
            int level = 3 + turn / 8;
            await server.Change(player, record => record.Level = level);
            int bet = bets[luck.Next(bets.Length)];
            bank.Play(bet);
            if (luck.Next(4) == 0)
            {
                Assert.Empty((await Turn(player, bet, null, 0)).NextItems);
                continue;
            }

            string found = pillars.Dequeue().Id;
            int coins = luck.Next(4, 8);
            bank.Win(coins, found, bet, level);
            pillars.Enqueue(Assert.Single((await Turn(player, bet, found, coins)).NextItems));
        }

        Assert.Equal(bank.Amounts, await Bank(player));
        Assert.Equal(200, await server.Look(player, record => record.Statistics["steps"]));
        // A restart finds the pillars as they were.
        Assert.Equal(pillars, (await player.Call<Outcomes>("GetFromBucket")).Items);
    }

    [Fact]
    public async Task CountATurnOnceHoweverOftenItIsReported()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        string first = (await player.Call<Outcomes>("GetFromBucket")).Items[0].Id;
        string id = Guid.NewGuid().ToString();

        // Each repeat comes as a call of its own, as after a lost connection.
        TurnReply[] replies = await Task.WhenAll(Enumerable.Range(0, 5).Select(_ => Turn(player, 1, first, 5, id)));

        Assert.Single(replies.Select(reply => JsonSerializer.Serialize(reply)).Distinct());
        Assert.Equal(99, (await Bank(player))["ST"]);
        Assert.Equal(1, await server.Look(player, record => record.Statistics["steps"]));
    }

    [Fact]
    public async Task PayNoAmountWithoutItsTurn()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Dictionary<string, long> before = await Bank(player);
        await player.Call("CompleteTurn", new { amount = 5000, bet = 1 });
        Assert.Equal(before, await Bank(player));
    }

    /// <summary>
    /// The bets are 1, 2, 3, 5, 10 and so on. Bets from 5 on need more and more steps, and all of them need level 3. A bet between two of
    /// them remains from a booster.
    /// </summary>
    [Theory]
    [InlineData(7, 7, 3, 1500)]
    [InlineData(7, 5, 3, 49)]
    [InlineData(1_000_000, 100, 3, 1500)]
    [InlineData(1_000_000, 50, 3, 1499)]
    [InlineData(10, 10, 3, 50)]
    [InlineData(10, 5, 3, 49)]
    [InlineData(10, 1, 2, 1500)]
    [InlineData(-3, 1, 3, 1500)]
    public async Task CutBetsDownToLevelAndEnergy(int asked, int counted, int level, int steps)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["ST"]) = (level, steps));
        MirroredBank bank = await MirroredBank.Of(player);
        string first = (await player.Call<Outcomes>("GetFromBucket")).Items[0].Id;
        bank.Play(counted);
        bank.Win(5, first, counted, level);

        await Turn(player, asked, first, 5);
        Assert.Equal(bank.Amounts, await Bank(player));
    }

    /// <summary>A bet stays chosen while the steps last, and on a bad line the report of the first turn may arrive last.</summary>
    [Fact]
    public async Task CountAHighBetToTheLastStepInWhateverOrderItIsReported()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["ST"]) = (3, 101));

        foreach (int bet in (int[])[1, 2, 15, 15, 15, 15, 15, 15])
            await Turn(player, bet, null, 0);
        Assert.Equal(101 - 3 - 6 * 15, (await Bank(player))["ST"]);
    }

    [Fact]
    public async Task PayNothingForInventedTurns()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Write("outcomes", "usual", new OutcomeQueue(["sog", "sog", "sog", "sog", "pog"], ["sog"])));
        MirroredBank bank = await MirroredBank.Of(player);

        // The reports name treasures that aren't on the next pillars, an id that is no treasure, and more coins than lie on a gap.
        foreach ((string found, int coins) in ((string, int)[])[("pog", 4), ("gift_1_content", 4), ("Attack", 0), ("nothing", 900)])
        {
            bank.Play(1);
            bank.Win(Math.Min(coins, 7), "empty_collectable", 1, level: 1);
            await Turn(player, 1, found, coins);
        }
        Assert.Equal(bank.Amounts, await Bank(player));

        // Without steps a turn brings nothing, but it isn't refused.
        await server.Change(player, record => record.Balances["ST"] = 0);
        await server.Change(player, record => record.Write("energy", server.Clock.GetUtcNow()));
        await Turn(player, 100, "sog", 7);
        Assert.Equal((bank.Amounts["CN"], 0), ((await Bank(player))["CN"], (await Bank(player))["ST"]));
    }

    /// <summary>Otherwise, a changed game could pass pillars without energy, and save all of it for those with cards.</summary>
    [Fact]
    public async Task LeaveThePillarsAsTheyAreWithoutEnergy()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Balances["ST"] = 0);
        await server.Change(player, record => record.Write("energy", server.Clock.GetUtcNow()));
        List<Outcome> pillars = (await player.Call<Outcomes>("GetFromBucket")).Items;
        for (int turn = 0; turn < 10; turn++)
            Assert.Empty((await Turn(player, 1, turn % 2 == 0 ? pillars[0].Id : "empty_collectable", 5)).NextItems);
        Assert.Equal(pillars, (await player.Call<Outcomes>("GetFromBucket")).Items);

        // The game has gone on to the next pillar meanwhile, and finds the same treasure there.
        await server.Change(player, record => record.Balances["ST"] = 1);
        Assert.Equal(2, (await Turn(player, 1, pillars[1].Id, 5)).NextItems.Count);
        Assert.Equal(pillars[2], (await player.Call<Outcomes>("GetFromBucket")).Items[0]);
    }

    [Fact]
    public async Task LetPlayersGoOnInLiteMode()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => (record.Level, record.Balances["ST"]) = (20, 0));
        List<Outcome> usual = (await player.Call<Outcomes>("GetFromBucket")).Items;

        Lite entered = await player.Call<Lite>("EnterLiteMode");
        MirroredBank bank = await MirroredBank.Of(player);
        Assert.Equal((entered.Steps, 0), (bank.Amounts["SL"], bank.Amounts["ST"]));
        bank.Play(1, "SL");
        bank.Win(6, entered.NextItems[0].Id, 1, level: 1);
        await Turn(player, 1, entered.NextItems[0].Id, 6);
        Assert.Equal(bank.Amounts, await Bank(player));

        // Leaving lite mode brings the old pillars back, and so does a restart of the game.
        Assert.Equal(usual, (await player.Call<Lite>("ExitLiteMode")).NextItems);
        await player.Call("EnterLiteMode");
        player = await server.LogIn("device");
        Assert.Equal(usual, (await player.Call<Outcomes>("GetFromBucket")).Items);
        Assert.Equal(0, (await Bank(player))["SL"]);
    }

    /// <summary>
    /// The loan is for players without energy, until time brings the next steps. A player who leaves early finds the rest of it again.
    /// </summary>
    [Fact]
    public async Task LendStepsOnceAndOnlyToPlayersWithoutAny()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        Assert.Equal(0, (await player.Call<Lite>("EnterLiteMode")).Steps);
        await player.Call("ExitLiteMode");

        await server.Change(player, record => server.Get<Energy>().Spend(record, int.MaxValue));
        Assert.Equal(50, (await player.Call<Lite>("EnterLiteMode")).Steps);
        await Turn(player, 1, null, 0);
        Assert.Equal(49, (await player.Call<Lite>("EnterLiteMode")).Steps);
        await player.Call("ExitLiteMode");
        Assert.Equal(49, (await player.Call<Lite>("EnterLiteMode")).Steps);
        await player.Call("ExitLiteMode");

        server.Clock.Advance(TimeSpan.FromSeconds(server.Get<Economy>().Energy.PeriodSeconds));
        Assert.Equal(50, (await player.Call<Lite>("EnterLiteMode")).Steps);
    }

    /// <summary>The game takes these outcomes from the script, so the pillars ahead stay as they are.</summary>
    [Fact]
    public async Task FollowTheTutorialsScript()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn();
        List<Outcome> pillars = (await player.Call<Outcomes>("GetFromBucket")).Items;
        MirroredBank bank = await MirroredBank.Of(player);
        await player.Call("UpdateValidatedTutorialStatus", new { IsActive = true });

        // The second "sog" isn't in the script.
        foreach ((string found, string counted) in ((string, string)[])[("sog", "sog"), ("sog", "empty_collectable"), ("steps", "steps")])
        {
            bank.Play(1);
            bank.Win(4, counted, 1, level: 1);
            Assert.Empty((await Turn(player, 1, found, 4, inTutorial: true)).NextItems);
        }

        Assert.Equal(bank.Amounts, await Bank(player));
        Assert.Equal(pillars, (await player.Call<Outcomes>("GetFromBucket")).Items);
        Assert.Equal("""{"IsActive":true,"Index":2}""", await player.Call("GetValidatedTutorialStatus"));
    }

    private static Task<Dictionary<string, long>> Bank(TestPlayer player) => player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");

    /// <summary>Reports a turn as the game does; one without a found outcome has failed.</summary>
    private static Task<TurnReply> Turn(TestPlayer player, int bet, string? found, int coins, string? id = null, bool inTutorial = false)
    {
        var request = new Dictionary<string, object>
        {
            ["PlayFabId"] = "somebody else",
            ["bet"] = bet,
            ["bucketId"] = "pillar",
            ["is_validated_tutorial"] = inTutorial,
            ["transaction_id"] = id ?? Guid.NewGuid().ToString(),
            ["client_steps"] = 1_000_000,
            ["collectables"] = new[] { new { itemId = found, amount = found == null ? 0 : 1 } },
        };
        if (found != null)
            request["vc"] = new { itemId = "CN", amount = coins };
        return player.Call<TurnReply>("ProcessTurn", request);
    }

    private sealed record Outcome(string Id, string Type);

    private sealed record Outcomes(List<Outcome> Items);

    private sealed record TurnReply([property: JsonPropertyName("next_items")] List<Outcome> NextItems);

    private sealed record Lite(
        [property: JsonPropertyName("next_items")] List<Outcome> NextItems, [property: JsonPropertyName("steps_count")] long Steps = 0);
}
