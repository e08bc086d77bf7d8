using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>Uses the season pass that runs from 6 January to 2 February, 11:00.</summary>
public class SeasonPassShould
{
    private static readonly DateTimeOffset running = new(2027, 1, 8, 12, 0, 0, TimeSpan.Zero);

    [Fact]
    public async Task PayEachLeafOnceAndGoldenOnesOnlyWithGold()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await Begin(server, gems: 450);

        // 800 points are enough for two leaves, which need 360 and 420.
        await Grow(server, player, 800);
        await Claim(player, "pass_row_2");
        await Claim(player, "pass_row_2");
        await Claim(player, "pass_row_1", isGold: true);
        Assert.Equal((15, 450), await Purse(server, player));

        Assert.Equal(400, (await player.Refused("ConvertToSeasonPassPremium")).Status);
        await player.Call("PurchaseWithVC", new { item_id = "season_pass_gold", TransactionId = "gold" });
        Assert.Equal(400, (await player.Refused("PurchaseWithVC", new { item_id = "season_pass_gold", TransactionId = "more gold" })).Status);
        await player.Call("ConvertToSeasonPassPremium");
        await player.Call("ConvertToSeasonPassPremium");
        Assert.Equal((15, 450 - 400 + 30), await Purse(server, player));

        JsonElement progress = (await player.Pull(["SeasonPass"]))["SeasonPass"].GetProperty("season_pass_progress");
        Assert.True(progress.GetProperty("is_premium").GetBoolean());
        JsonElement claimed = progress.GetProperty("user_rewards").GetProperty("free_rewards");
        Assert.Equal(
            (20, false, true),
            (claimed.EnumerateObject().Count(), claimed.GetProperty("pass_row_1").GetBoolean(), claimed.GetProperty("pass_row_2").GetBoolean()));
    }

    /// <summary>The game may be some turns ahead of what it has reported to the server.</summary>
    [Fact]
    public async Task PayAnEarlyClaimOnceItsPointsAreThere()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await Begin(server, gems: 0);
        await Grow(server, player, 770);
        await Claim(player, "pass_row_2");
        Assert.Equal((0, 0), await Purse(server, player));
        await Grow(server, player, 10);
        Assert.Equal((15, 0), await Purse(server, player));
    }

    [Fact]
    public async Task SaveUpPointsBeyondTheLastLeaf()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await Begin(server, gems: 0);
        await Grow(server, player, 18_600 + 1_199);
        Assert.Equal(0, await server.Look(player, record => record.Balances["SB"]));
        await Grow(server, player, 1);
        Assert.Equal(20, await server.Look(player, record => record.Balances["SB"]));
        await Grow(server, player, 27_000);
        await Grow(server, player, 27_000);
        Assert.Equal(100, await server.Look(player, record => record.Balances["SB"]));
        Assert.Equal(24_600, (await player.Pull(["SeasonPass"]))["SeasonPass"].GetProperty("gae_score").GetInt32());
    }

    /// <summary>A player who returns after the next season has begun finds the old season's prizes and the new pass.</summary>
    [Theory]
    [InlineData("2027-02-02T11:00:00Z")]
    [InlineData("2027-02-10T12:00:00Z")]
    public async Task KeepUnclaimedPrizesUntilTheyAreCollected(string date)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await Begin(server, gems: 800);
        Assert.Equal("null", await player.Call("GetCompletedSeasonPass"));
        await Grow(server, player, 19_800);
        for (int leaf = 1; leaf <= 20; leaf++)
            if (leaf != 2)
                await Claim(player, $"pass_row_{leaf}");
        (long steps, long gems) = await Purse(server, player);

        server.Clock.SetUtcNow(DateTimeOffset.Parse(date));
        await player.Pull(["SeasonPass"]);
        JsonElement ended = await player.Call<JsonElement>("GetCompletedSeasonPass");
        Assert.Equal(("2027-02-02T11:00:00Z", 20, 19_800), (
            ended.GetProperty("client_end_time").GetString(), ended.GetProperty("saved").GetProperty("SB").GetInt64(),
            ended.GetProperty("score").GetInt32()));
        Assert.Equal(0, await server.Look(player, record => record.Balances["SB"]));

        await player.Call("GrantCompletedSeasonPass");
        await player.Call("GrantCompletedSeasonPass");
        Assert.Equal((steps + 15, gems), await Purse(server, player));

        // Buying gold at the last chance pays 195 steps, 200 gems, and the 20 gems that were saved up.
        await player.Call("PurchaseWithVC", new { item_id = "season_pass_last_chance", TransactionId = "last" });
        Assert.Equal(400, (await player.Refused(
            "PurchaseWithVC", new { item_id = "season_pass_last_chance", TransactionId = "by another device" })).Status);
        await player.Call("GrantCompletedSeasonPass");
        Assert.Equal((steps + 15 + 195, gems - 400 + 200 + 20), await Purse(server, player));
        Assert.Equal("null", await player.Call("GetCompletedSeasonPass"));
        Assert.Equal(400, (await player.Refused("PurchaseWithVC", new { item_id = "season_pass_last_chance", TransactionId = "too late" })).Status);
    }

    /// <summary>The server's own pass, which takes the place of a broken one, may have other prizes.</summary>
    [Fact]
    public async Task KeepPrizesWhileItsContentIsBroken()
    {
        await using RunningServer server = await RunningServer.Start(hasOwnContent: true);
        TestPlayer player = await Begin(server, gems: 0);
        await Grow(server, player, 800);
        string file = Path.Combine(server.Folder, "content/pass/event.json");
        string own = File.ReadAllText(file).Replace("{ \"ST\": 15 }", "{ \"ST\": 500 }");
        server.Clock.SetUtcNow(DateTimeOffset.Parse("2027-02-02T11:00:00Z"));
        await server.RestartAfter(() => File.WriteAllText(file, own + ","));
        Assert.Equal("null", await player.Call("GetCompletedSeasonPass"));
        await player.Call("GrantCompletedSeasonPass");

        await server.RestartAfter(() => File.WriteAllText(file, own));
        await player.Call("GrantCompletedSeasonPass");
        Assert.Equal((500, 0), await Purse(server, player));
    }

    private static async Task<TestPlayer> Begin(RunningServer server, long gems)
    {
        server.Clock.SetUtcNow(running);
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => (record.Level, record.Balances["GM"], record.Balances["ST"]) = (11, gems, 0));
        await player.Pull(["SeasonPass"]);
        return player;
    }

    private static Task Grow(RunningServer server, TestPlayer player, int steps) =>
        server.Change(player, record => server.Get<Actions>().Tell(record, new TurnPlayed(steps, null, 0)));

    private static Task<string> Claim(TestPlayer player, string leaf, bool isGold = false) =>
        player.Call("ClaimSeasonPassReward", new { RewardId = leaf, IsPremiumReward = isGold });

    private static Task<(long Steps, long Gems)> Purse(RunningServer server, TestPlayer player) =>
        server.Look(player, record => (record.Balances["ST"], record.Balances["GM"]));
}
