/*
 * Checks the weekly mission bar on the server: which turns and attacks earn points, which
 * treasures are laid, when an extra prize is offered, and how event currencies are put into the
 * missions. The central test plays 500 turns while a MissionHandler and a mirrored bank do the
 * game's own reckoning, then compares both with the server. Each test gets its own server and
 * player from InitializeAsync, and those that need different content start a second server. The
 * bar counts only after the player has pulled it, so Load or a pull comes before any points.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class MissionBarShould : IAsyncLifetime
{
    /// <summary>
    /// The start of a week, so adding seven days lands in the next week's bar.
    /// </summary>
    private static readonly DateTimeOffset monday = new(2027, 1, 4, 12, 0, 0, TimeSpan.Zero);
    private static readonly int[] bets = [3, 5];

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        server.Clock.SetUtcNow(monday);
        // The fixed name lets a later login return to the same player.
        player = await server.LogIn("device");
        await server.Change(player, record =>
        {
            record.Level = 10;
            record.Balances["ST"] = 1_000_000;
        });
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>The game fills the bar and credits its prizes on its own, and never reports them.</summary>
    [Fact]
    public async Task PayTheSamePrizesAsTheGame()
    {
        // The pull in Load comes before Ahead is read, because no treasures are laid for a player
        // who hasn't fetched the bar.
        MissionHandler bar = await Load();
        MirroredBank bank = await MirroredBank.Of(player);
        VCMultipliersConfig multipliers = server.Get<Prizes>().Multipliers;
        // Each turn takes the front pillar and appends the one that the reply brings, so the queue
        // keeps its length and follows the server's order.
        var pillars = new Queue<string>(await Ahead());
        // A fixed seed makes a failing run repeatable.
        var luck = new Random(RunningServer.Seed);
        int extras = 0;

        for (int turn = 0; turn < 500; turn++)
        {
            string found = pillars.Dequeue();
            int bet = bets[luck.Next(bets.Length)];
            JsonElement reply = await Turn(found, bet);
            pillars.Enqueue(reply.GetProperty("next_items")[0].GetProperty("id").GetString()!);
            bank.Play(bet);
            bank.Win(5, found, bet, 10);

            int points = bar.GetRewardScore(found) * bet;
            // The prizes have to be worked out before Fill moves the bar, because they depend on
            // where it stands now. With a value of 10 and a bet of 3, for example, they are those
            // within the next 30 points.
            foreach (PrizeBundle prize in bar.CalculatePrizes(points, new Backups()).SelectMany(stop => stop))
            {
                foreach ((string code, uint amount) in prize.virtual_currencies!)
                    bank.Amounts[code] += PrizeScaling.Scale(multipliers, bar.VCMultipliersId, 10, code, amount);
            }
            Fill(bar, points);

            // An extra prize is added only after Fill, since it doesn't belong to the turn that
            // brought it. Added earlier, it could be used up by that turn's own points.
            if (reply.TryGetProperty("gae_extra_reward", out JsonElement extra))
            {
                bar.AddExtraReward(new MissionExtraReward(extra.Deserialize<GaeExtraReward>()!), isActive: true);
                extras++;
            }
        }

        Assert.Equal(bank.Amounts, await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency"));
        // A bar built anew from the server's total must stand where the one filled turn by turn
        // has arrived.
        MissionHandler loaded = await Load();
        Assert.Equal((bar.Total, bar.Mission, bar.Score), (loaded.Total, loaded.Mission, loaded.Score));
        Assert.InRange(extras, 1, 3);
    }

    /// <summary>The last mission repeats, even while its extra prize can still be won.</summary>
    [Fact]
    public async Task BringAnExtraPrizeOnce()
    {
        int missions = (await Load()).Missions.Count + 1;
        await server.Change(player, record =>
        {
            WeeklyBar bar = server.Get<WeeklyBar>();
            // One attack at a time moves the bar to the start of the last mission. The first call
            // stands before the loop because its condition needs a gain to look at.
            BarGain gain = bar.Add(record, "attack", 1)!;
            while (gain.Bar.Mission < missions - 1)
                gain = bar.Add(record, "attack", 1)!;

            record.Write(MissionBar.FORCED_EXTRA, "On");
            bar.OnAction(record, new TurnPlayed(1, "gae_collectable_small", 0));
            int extras = 0;
            // Three more completions all fall on the repeating last mission, and only one of them
            // may carry the extra prize.
            while (gain.Bar.Mission < missions + 2)
            {
                gain = bar.Add(record, "attack", 1)!;
                // A stop normally pays a single prize, so a second one in it is the extra.
                extras += gain.Stops.Count(stop => stop.Count > 1);
            }

            Assert.Equal(1, extras);
        });
    }

    /// <summary>The game would give only one of the two items.</summary>
    [Fact]
    public async Task OfferNoExtraItemWhereAnItemIsThePrize()
    {
        // The changed content makes the extra prize an item, pack_1, and offers one as often as
        // possible, so that each mission without an item of its own gets the chance.
        await using RunningServer other = await RunningServer.Start(changeContent: (name, text) => name != Path.Combine("gae", "extra.json")
            ? text : """
            { "every": 1, "minutes": 60, "prize_bundle": { "bundle_id": "pack_1" }, "backup_prize_bundle": { "virtual_currencies": { "GM": 15 } } }
            """);
        other.Clock.SetUtcNow(monday);
        TestPlayer winner = await other.LogIn();
        await other.Change(winner, record => record.Level = 10);
        await winner.Pull(["Gae"]);
        await other.Change(winner, record =>
        {
            WeeklyBar bar = other.Get<WeeklyBar>();
            List<Mission> missions = EventContent.ReadBar(bar.Template["GaeBase"]!).missions!;
            // A mission may be offered the extra more than once before it is full; the set keeps
            // its index once.
            var offered = new HashSet<int>();
            while (bar.Add(record, "attack", 1)!.Bar.Mission < missions.Count)
            {
                var turn = new TurnPlayed(1, "gae_collectable_small", 0);
                bar.OnAction(record, turn);
                if (turn.Reply.TryGetValue("gae_extra_reward", out object? extra))
                    offered.Add(((GaeExtraReward)extra).mission_index);
            }

            Assert.Equal(
                missions.Index().Where(mission => string.IsNullOrEmpty(mission.Item.prize_bundle.bundle_id)).Select(mission => mission.Index),
                offered.Order());
        });
    }

    /// <summary>A game that hasn't fetched this week's bar, or doesn't show it, counts no points for it.</summary>
    [Fact]
    public async Task CountOnlyWhileTheGameShowsIt()
    {
        Assert.DoesNotContain(await Ahead(), IsTreasure);
        await Load();
        // Null means that nothing was counted, so a gain here shows that the pull has made the bar
        // count.
        Assert.NotNull(await Add());

        await player.Call("EnterLiteMode");
        Assert.Null(await Add());
        await player.Call("ExitLiteMode");
        Assert.NotNull(await Add());

        server.Clock.SetUtcNow(monday.AddDays(7));
        player = await server.LogIn("device");
        // This has to run before Load: the pull would open the new week's bar and the attack would
        // count. The total of 0 after it shows that neither old points nor this attack carry over.
        Assert.Null(await Add());
        Assert.Equal(0, (await Load()).Total);
    }

    /// <summary>Any other one would be worth nothing to whoever finds it.</summary>
    [Fact]
    public async Task LayOnlyTreasuresThatAreWorthPoints()
    {
        // Both the row with the value and the row with the section move from medium to single.
        // Medium is then worth nothing and must vanish from the pillars, while single must appear.
        await using RunningServer other = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("\"gae_collectable_medium\", \"value", "\"gae_collectable_single\", \"value", StringComparison.Ordinal)
            .Replace("\"gae_collectable_medium\", \"section", "\"gae_collectable_single\", \"section", StringComparison.Ordinal));
        other.Clock.SetUtcNow(monday);
        TestPlayer finder = await other.LogIn();
        await other.Change(finder, record => record.Level = 10);
        await finder.Pull(["Gae"]);
        await other.Change(finder, record =>
        {
            WeeklyBar bar = other.Get<WeeklyBar>();
            Assert.Equal(["gae_collectable_large", "gae_collectable_single", "gae_collectable_small"], bar.OnPillars(record).Keys.Order());
            foreach (string treasure in bar.OnPillars(record).Keys)
            {
                int before = bar.PointsOf(record);
                bar.OnAction(record, new TurnPlayed(1, treasure, 0));
                Assert.True(bar.PointsOf(record) > before);
            }
        });
    }

    [Fact]
    public async Task FillTwiceAsFastWithItsBooster()
    {
        await Load();
        Assert.Equal(20, (await Add())!.Total);

        await server.Change(player, record =>
        {
            // Giving the bundle only puts the booster into the player's hands; saving it switches
            // it on. The same attack then brings 40 instead of 20, and 20 + 40 = 60.
            server.Get<Prizes>().Give(record, "bar_x2_30m_bundle");
            server.Get<Boosters>().Save(record, new Boosters.SaveRequest("bar_x2_30m"));
        });
        Assert.Equal(60, (await Add())!.Total);
    }

    [Fact]
    public void BringEachEventsCurrencyAtAStopOfItsOwn()
    {
        // AddTokens changes the node it is given, so the test works on a copy and leaves the
        // server's template as it was.
        JsonNode bar = server.Get<WeeklyBar>().Template["GaeBase"]!.DeepClone();
        WeeklyBar.AddTokens(bar, [new BarToken("TS", new(5)), new BarToken("AT", new(1.4))], server.Get<Catalog>());
        Mission first = EventContent.ReadBar(bar).missions![0];

        Assert.Equal(20u, first.milestones![0].prize_bundle.virtual_currencies!["TS"]);
        Assert.Equal(6u, first.milestones[1].prize_bundle.virtual_currencies!["AT"]);
        // The backup prizes must stay free of event currencies: nothing but CN, GM and ST may
        // occur in them.
        Assert.All(first.milestones.Append(first), stop =>
            Assert.Subset(new HashSet<string> { "CN", "GM", "ST" }, stop.backup_prize_bundle.virtual_currencies!.Keys.ToHashSet()));
    }

    /// <summary>An amount that the content names itself stays, whether it stands beside an item or in it.</summary>
    [Theory]
    [InlineData("""{ "bundle_id": "pack_1" }""", 5u)]
    [InlineData("""{ "virtual_currencies": { "ST": 25 } }""", 25u)]
    [InlineData("""{ "bundle_id": "steps_50" }""", null)]
    public void BringEventCurrenciesWhereTheMissionHasNone(string prize, uint? amount)
    {
        JsonNode bar = JsonNode.Parse($$"""{ "missions": [{ "goal": 100, "prize_bundle": {{prize}} }] }""")!;
        WeeklyBar.AddTokens(bar, [new BarToken("ST", new(5))], server.Get<Catalog>());
        // Null is expected only when the prize has no currencies at all; a list without ST would
        // yield 0 and fail the third case.
        Assert.Equal(amount, EventContent.ReadBar(bar).missions![0].prize_bundle.virtual_currencies?.GetValueOrDefault("ST"));
    }

    private static bool IsTreasure(string id) => id.Contains("gae_collectable");

    /// <summary>
    /// Counts an attack with a bet of 2, worth 20 points without a booster, or returns null when
    /// the bar doesn't count. The points stay on the record, so calls add up.
    /// </summary>
    private Task<BarGain?> Add() => server.Look(player, record => server.Get<WeeklyBar>().Add(record, "attack", 2));

    /// <summary>
    /// Pulls the bar as the game does, which also makes the server start counting, and builds the
    /// game's handler from the template and the total score. Init must run before the position is
    /// read.
    /// </summary>
    private async Task<MissionHandler> Load()
    {
        JsonElement entry = (await player.Pull(["Gae"]))["Gae"];
        var bar = new MissionHandler(
            entry.GetProperty("active_event").GetProperty("GaeBase").Deserialize<GaeBaseServerData>()!, entry.GetProperty("gae_score").GetInt32());
        bar.Init();
        return bar;
    }

    private async Task<List<string>> Ahead() =>
        [.. (await player.Call<JsonElement>("GetFromBucket")).GetProperty("Items").EnumerateArray()
            .Select(item => item.GetProperty("id").GetString()!)];

    /// <summary>
    /// Reports one treasure and 5 CN. The mirrored bank is given the same 5, so the two numbers
    /// must change together.
    /// </summary>
    private Task<JsonElement> Turn(string found, int bet) => player.Call<JsonElement>("ProcessTurn", new
    {
        transaction_id = Guid.NewGuid().ToString(),
        bet,
        collectables = new[] { new { itemId = found, amount = 1 } },
        vc = new { itemId = "CN", amount = 5 },
    });

    /// <summary>
    /// Moves the bar as the game does: the total once, then the score in steps that end at the next
    /// milestone or, past the last one, at the mission's goal. Zero points change nothing.
    /// </summary>
    private static void Fill(MissionHandler bar, int points)
    {
        bar.GrantTotalScore(points);
        while (points > 0)
        {
            int step = Math.Min(points, (bar.GetClosestMilestone() ?? bar.CurrentMission).goal - bar.Score);
            bar.GrantScore(step);
            points -= step;
        }
    }

    /// <summary>
    /// Picks the backup bundle for each stop, so that each prize in the mirrored run consists of
    /// currencies that the bank can add up.
    /// </summary>
    private sealed class Backups : IPrizeCatalog
    {
        public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) => set.backup_prize_bundle;
    }
}
