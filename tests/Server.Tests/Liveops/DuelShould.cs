/*
 * Checks how a duel ends, what a win and the grand prize pay, how a lost streak is bought back and
 * how long a result waits for the player. Two tests drive DuelRules and DuelProgress directly,
 * through Begin and with times passed in. The others play on a running server, where Join sets the
 * clock to the event's start. There, the cheats set wins or force a result, which needs a server
 * started with isForDevelopers. A duel goes from StartDuel through its result to
 * AcknowledgeDuelResult.
 */
using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public class DuelShould
{
    private static readonly DateTimeOffset start = new(2027, 1, 7, 12, 30, 0, TimeSpan.Zero), end = new(2027, 1, 9, 11, 0, 0, TimeSpan.Zero);
    private static readonly string[] cheats =
    [
        "CheatsForceDuelOutcome", "CheatsSetDuelWins", "CheatsResetDuelRestoreLedger", "CheatsSetDuelState", "CheatsSkipDuelChainIteration",
        "CheatsSetDuelProgress", "CheatsSetDuelTimeRemaining", "CheatsSetDuelFTUECompleted",
    ];

    /// <summary>A player who has reached the goal has won, however late the game reports it.</summary>
    [Theory]
    [InlineData(10, true, 50, "won")]
    [InlineData(10, true, 99, "won")]
    [InlineData(9, true, 91, "")]
    [InlineData(9, true, 93, "lost")]
    [InlineData(9, false, 99, "")]
    [InlineData(9, false, 100, "timeout")]
    public void EndByTheClockOrByTheLastBridge(long done, bool isRivalStrong, int secondsLater, string outcome)
    {
        (DuelRules rules, DuelProgress progress) = Begin(isRivalStrong);
        // The task in Begin needs 10 bets, and the duel lasts 100 seconds. Ten bets win even if
        // the clock is read only at 99. Nine lose once the strong rival has finished, between 91
        // and 93, or run out of time at 100 against the weak one.
        DuelRules.Count(progress, new PlayerActionData(PlayerActionType.BET, done));
        rules.Settle(progress, start.AddSeconds(secondsLater));
        Assert.Equal((outcome, outcome == "won" ? 1 : 0), (progress.Duel!.outcome, progress.Wins));
    }

    /// <summary>A call that is repeated because its answer was lost must not begin a second duel.</summary>
    [Fact]
    public void BeginOnlyAfterTheDuelThatIsNamed()
    {
        (DuelRules rules, DuelProgress progress) = Begin(isRivalStrong: false);
        rules.Settle(progress, start.AddSeconds(100));
        // The empty id doesn't name the duel that has just timed out, so nothing begins and the
        // count stays at 1. The finished duel's own id lets the second one start.
        rules.Start(progress, "", start.AddSeconds(101), end);
        Assert.Equal(1, progress.DuelsPlayed);
        rules.Start(progress, progress.Duel!.id, start.AddSeconds(101), end);
        Assert.Equal((2, true), (progress.DuelsPlayed, progress.IsActive()));
    }

    [Fact]
    public async Task PayEachWinOnceAndTheGrandPrizeWhenTheLastOneWasSeen()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await Join(server);
        int level = await server.Look(player, record => record.Level), value = server.Get<Economy>().CoinValue(level);
        long house = PrizeScaling.Scale(server.Get<Prizes>().Multipliers, Prizes.BY_ISLAND, level, "CN", 125);
        // The expected worth is raised inside the assertions below, so each payment is checked at
        // the step that makes it: 200 coin values when a duel is won, the grand prize when the
        // fifth win is acknowledged.
        long worth = await Worth();
        for (int phase = 1; phase <= 2; phase++)
        {
            for (int win = 1; win <= 5; win++)
            {
                // The id is empty before the first duel; afterwards StartDuel has to name the duel
                // that came last.
                string last = Text(await Ask("GetDuelState"), "duel", "id");
                Assert.Equal("active", Text(await Ask("StartDuel", last.Length == 0 ? new { } : new { resolved_duel_id = last }), "status"));
                await Ask("CheatsForceDuelOutcome", new { outcome = "won" });
                Assert.Equal(worth += 200 * value, await Worth());
                string status = Text(await Ask("AcknowledgeDuelResult"), "status");
                Assert.Equal(win == 5 ? "complete" : "between_duels", status);
                if (win == 5)
                    Assert.Equal(worth += phase == 1 ? 550 * value : 300 * value + house, await Worth());
            }

            // A repeated acknowledgement gives the same status but pays nothing.
            Assert.Equal("complete", Text(await Ask("AcknowledgeDuelResult"), "status"));
            Assert.Equal(worth, await Worth());
            JsonElement entry = (await player.Pull(["Duel"]))["Duel"];
            // chain_index is 2 after either phase, as no third one follows; only the status tells
            // the two apart.
            Assert.Equal((2, phase == 1 ? 1 : 2), (entry.GetProperty("chain_index").GetInt32(), entry.GetProperty("status").GetInt32()));
        }

        async Task<JsonElement> Ask(string procedure, object? request = null) =>
            JsonDocument.Parse(await player.Call(procedure, request ?? new { })).RootElement;

        // The value of the prize in coins. Without an album, another prize replaces the pack of cards.
        async Task<long> Worth() => await server.Look(player, record =>
            (10 * record.Balances["ST"] + 20 * record.Balances["GM"]) * value + record.Balances["CN"]);
    }

    [Fact]
    public async Task RestoreAStreakForGemsAndKeepAResultUntilThePlayerReturns()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await Join(server);
        Assert.Equal(9, (await player.Refused("PurchaseWithVC", new { item_id = "duel_restore", TransactionId = "early" })).Code);

        // As part of another prize, it may come when there is nothing to save.
        await server.Change(player, record => server.Get<Prizes>().Give(record, "duel_restore"));
        await player.Call("CheatsSetDuelWins", new { wins = 2 });
        await player.Call("StartDuel", new { });
        // Eleven minutes are more than a duel lasts here, so this one ends without a win and puts
        // the streak of 2 at stake.
        server.Clock.Advance(TimeSpan.FromMinutes(11));
        Assert.Equal("restore_or_decline", Text(await Ask("RestoreDuelStreak"), "next_action"));

        // Read after the gift and before the purchase: the balance must fall by 20 once, although
        // two purchases are tried.
        long gems = await server.Look(player, record => record.Balances["GM"]);
        await player.Call("PurchaseWithVC", new { item_id = "duel_restore", TransactionId = "saved" });
        Assert.Equal(9, (await player.Refused("PurchaseWithVC", new { item_id = "duel_restore", TransactionId = "again" })).Code);
        Assert.Equal("rest_or_continue", Text(await Ask("RestoreDuelStreak"), "next_action"));
        Assert.Equal((2, gems - 20), await server.Look(player, record => ((int)2, record.Balances["GM"])));

        await player.Call("StartDuel", new { resolved_duel_id = "duel_1_1" });
        // The event has been over for five hours, but the duel that was started has a result the
        // player hasn't seen. Its entry stays in the pull until the acknowledgement closes it.
        server.Clock.SetUtcNow(end.AddHours(5));
        Assert.True((await player.Pull(["Duel"])).ContainsKey("Duel"));
        Assert.Equal("between_duels", Text(await Ask("GetDuelState"), "status"));
        Assert.Equal("closed", Text(await Ask("AcknowledgeDuelResult"), "status"));
        Assert.False((await player.Pull(["Duel"])).ContainsKey("Duel"));

        async Task<JsonElement> Ask(string procedure) => JsonDocument.Parse(await player.Call(procedure, new { })).RootElement;
    }

    /// <summary>Nobody pays for wins that no other duel can follow.</summary>
    [Theory]
    [InlineData(22, true)]
    [InlineData(20, false)]
    public async Task SaveAStreakOnlyWhileAnotherDuelFitsIntoTheEvent(int minutesBeforeEnd, bool isForSale)
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await Join(server);
        await player.Call("CheatsSetDuelWins", new { wins = 2 });
        // After a further 11 minutes, 22 leaves 11 minutes of the event, enough for another duel,
        // and 20 leaves only 9. Join gave 100 gems, and a purchase costs 20.
        server.Clock.SetUtcNow(end.AddMinutes(-minutesBeforeEnd));
        await player.Call("StartDuel", new { });
        server.Clock.Advance(TimeSpan.FromMinutes(11));
        if (isForSale)
            await player.Call("PurchaseWithVC", new { item_id = "duel_restore", TransactionId = "saved" });
        else
            Assert.Equal(9, (await player.Refused("PurchaseWithVC", new { item_id = "duel_restore", TransactionId = "late" })).Code);
        Assert.Equal(isForSale ? 80 : 100, await server.Look(player, record => record.Balances["GM"]));
    }

    /// <summary>The player has won the last duel, and returns only when the next ones have begun.</summary>
    [Fact]
    public async Task KeepTheGrandPrizeUntilThePlayerReturns()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await Join(server);
        await player.Call("CheatsSetDuelWins", new { wins = 4 });
        await player.Call("StartDuel", new { });
        await player.Call("CheatsForceDuelOutcome", new { outcome = "won" });
        long gems = await server.Look(player, record => record.Balances["GM"]);

        // Fourteen days later the next run has begun, but the old one is still shown until its
        // result is acknowledged. Then the grand prize is paid and the pull moves on to the new
        // id.
        server.Clock.SetUtcNow(start.AddDays(14));
        Assert.Equal("duel_20270107", await FindRun());
        await player.Call("AcknowledgeDuelResult", new { });
        Assert.Equal(gems + 20, await server.Look(player, record => record.Balances["GM"]));
        Assert.Equal("duel_20270121", await FindRun());
        Assert.Equal("active", Text(JsonDocument.Parse(await player.Call("StartDuel", new { })).RootElement, "status"));

        async Task<string?> FindRun() =>
            (await player.Pull(["Duel"]))["Duel"].GetProperty("active_event").GetProperty("config").GetProperty("id").GetString();
    }

    /// <summary>The content has changed since the player won: there were more phases then. Other contests wait until the result is seen.</summary>
    [Fact]
    public async Task EndAPhaseThatTheContentNoLongerHas()
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        TestPlayer player = await Join(server);
        // The content has two phases, so the 3 has to be written into the progress by hand. The
        // entry still reports 2, the last one that exists, and the acknowledgement clears the
        // result.
        await server.Change(player, record => server.Get<Duel>().Change(record, (progress, _) => progress.Phase = 3));
        await player.Call("CheatsSetDuelWins", new { wins = 4 });
        await player.Call("StartDuel", new { });
        await player.Call("CheatsForceDuelOutcome", new { outcome = "won" });
        JsonElement entry = (await player.Pull(["Duel"]))["Duel"];
        Assert.Equal(2, entry.GetProperty("chain_index").GetInt32());
        await player.Call("AcknowledgeDuelResult", new { });
        Assert.False(await server.Look(player, server.Get<Duel>().HasResult));
    }

    [Fact]
    public async Task HideItsCheatsOnAServerForPlayers()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await Join(server);
        // One request serves the whole list: it carries the fields of different cheats together,
        // and a server for players answers 404 to each name.
        foreach (string cheat in cheats)
            Assert.Equal(404, (await player.Refused(
                cheat, new { outcome = "won", wins = 4, state = "complete", progress = 9, seconds = 1, completed = true })).Item1);
    }

    private static (DuelRules, DuelProgress) Begin(bool isRivalStrong)
    {
        // The single chance for a strong rival is 1 or 0, so the caller decides it and not the
        // dice. The fixed seed repeats the same random numbers, so the rows for 91 and 93 seconds
        // can't vary by chance.
        DuelStep[] steps = [new() { id = "step", task_pool = [new() { id = "task", effort = 10, mission_type = PlayerActionType.BET }] }];
        var rules = new DuelRules(
            new DuelTerms(3, 100, IsStreak: true, HasRest: true, steps) { StrongRivals = [isRivalStrong ? 1d : 0d] },
            new Random(1), () => new() { id = "rival" });
        var progress = new DuelProgress();
        rules.Start(progress, null, start, end);
        return (rules, progress);
    }

    private static async Task<TestPlayer> Join(RunningServer server)
    {
        server.Clock.SetUtcNow(start);
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["GM"]) = (9, 100));
        await player.Pull(["Duel"]);
        return player;
    }

    /// <summary>
    /// Follows the path one name at a time and gives an empty text once a name is missing: for duel
    /// and id, a state without a duel gives "". A value on the way that isn't an object throws
    /// instead.
    /// </summary>
    private static string Text(JsonElement state, params string[] path) =>
        path.Aggregate((JsonElement?)state, (found, name) =>
            found is { } record && record.TryGetProperty(name, out JsonElement value) ? value : null)?.GetString() ?? "";
}
