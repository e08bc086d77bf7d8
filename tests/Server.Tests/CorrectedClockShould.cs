using System.Text.Json;

namespace Kestrane.Server.Tests;

/// <summary>The server's clock was wrong, often a year ahead, and is corrected while players have events running.</summary>
public class CorrectedClockShould
{
    [Fact]
    public async Task MakeNoPlayerWaitForAYear()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        DateTimeOffset start = server.Clock.GetUtcNow();
        server.Clock.Advance(TimeSpan.FromDays(365));
        await player.Call("GetDailyRewards");
        await player.Call("GrantDailyReward");
        await player.Call("PurchaseAndBuildItem", new { ItemId = "island_1_item_1" });
        await server.Change(player, record => server.Get<Energy>().Spend(record, int.MaxValue));

        server.Clock.AdjustTime(start);
        Assert.Equal("0", await player.Call("GetEnergyTimer"));
        JsonElement building = (await player.Call<JsonElement>("GetPlayerIslandItems", new { Level = 1 })).GetProperty("items")[0];
        Assert.Equal(ServerTime.Text(start), building.GetProperty("build_start_time").GetString());
        JsonElement calendar = await player.Call<JsonElement>("GetDailyRewards");
        Assert.Equal(1, calendar.GetProperty("total_days").GetProperty("days_since_last_login").GetInt32());

        server.Clock.Advance(TimeSpan.FromSeconds(100));
        Assert.Equal("100", await player.Call("GetEnergyTimer"));
    }

    [Fact]
    public async Task KeepCardsBoostersAndTheRowOfDailyPresents()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => record.Level = 14);
        await player.Pull([Album.ID], "AppLoad");
        await Collect();
        server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(2, await Collect());
        await server.Change(player, record =>
        {
            server.Get<Prizes>().Give(record, "steal_x2_30m_bundle");
            server.Get<TradeInbox>().Deliver(record, CardTrades.COLLECT, "neighbour_01", server.Get<Album>().SetsOf(record).First().Cards[0].Id);
        });
        await player.Call("SaveBooster", new { boosterInternalDataId = "steal_x2_30m" });
        DateTimeOffset start = server.Clock.GetUtcNow();

        foreach (int days in (int[])[365, 400])
        {
            server.Clock.AdjustTime(start.AddDays(days));
            Assert.Equal(1, await Collect());
            Assert.Equal("[]", await player.Call("FetchAllBoostersByType", new { boosterType = "Multiplier" }));
            Assert.Empty(await server.Look(player, server.Get<TradeInbox>().Read));
        }

        server.Clock.AdjustTime(start.AddMinutes(1));
        await player.Pull([Album.ID], "AppLoad");
        Assert.Equal(2, await server.Look(player, record => server.Get<Boosters>().Multiplier(record, Boosters.STEALS)));
        Assert.Single(await server.Look(player, server.Get<TradeInbox>().Read));
        server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(3, await Collect());

        async Task<int> Collect()
        {
            JsonElement calendar = await player.Call<JsonElement>("GetDailyRewards");
            await player.Call("GrantDailyReward");
            return calendar.GetProperty("consecutive_days").GetProperty("counter").GetInt32();
        }
    }

    [Fact]
    public async Task KeepFriendRequests()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer asked = await server.LogIn(), asking = await server.LogIn();
        await asking.Call("SendFriendRequest", new { userId = asked.Id });
        DateTimeOffset start = server.Clock.GetUtcNow();
        server.Clock.AdjustTime(start.AddDays(365));
        Assert.Empty(await Read());
        server.Clock.AdjustTime(start);
        Assert.Equal(asking.Id, Assert.Single(await Read()));

        Task<string[]> Read() => server.Look(asked, record => server.Get<Friendships>().RequestsTo(record).Keys.ToArray());
    }

    /// <summary>An empty battery sets the clock back to the same day again and again, and the player may play past midnight.</summary>
    [Theory]
    [InlineData("2000-01-01", "2000-01-02")]
    [InlineData("2000-01-01", "2000-01-02", "2000-01-03", "2000-01-01")]
    public async Task GoOnWithTheRowAfterSeveralWrongDays(params string[] wrong)
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        DateTimeOffset start = server.Clock.GetUtcNow();
        Assert.Equal(1, await Collect(start));
        Assert.Equal(2, await Collect(start.AddDays(1)));
        foreach (string date in wrong)
            await Collect(DateTimeOffset.Parse(date, System.Globalization.CultureInfo.InvariantCulture));
        Assert.Equal(3, await Collect(start.AddDays(2)));

        async Task<int> Collect(DateTimeOffset day)
        {
            server.Clock.AdjustTime(day);
            JsonElement calendar = await player.Call<JsonElement>("GetDailyRewards");
            await player.Call("GrantDailyReward");
            return calendar.GetProperty("consecutive_days").GetProperty("counter").GetInt32();
        }
    }

    /// <summary>Up to three starts in a row have a wrong date each, which may be tomorrow's, or follow each other.</summary>
    [Fact]
    public async Task GoOnWithTheRowAfterAnyThreeWrongDates()
    {
        int[] wrong = [-9500, -1, 0, 1, 2, 3, 365, 366];
        await using RunningServer server = await RunningServer.Start();
        DateTimeOffset start = server.Clock.GetUtcNow();
        TestPlayer player = await server.LogIn();
        foreach (int[] days in from one in wrong from two in wrong from three in wrong select (int[])[one, two, three])
        {
            await server.Change(player, record =>
            {
                Calendar calendar = server.Get<Calendar>();
                record.Write<CalendarDay?>("calendar", null);
                int[] rows = [.. Enumerable.Concat([0, 1, 2], days.Select(day => day + 2)).Concat([2, 3, 4]).Select(Collect)];
                Assert.True(rows is [1, 2, 3, .., 3, 4, 5], $"After {string.Join(", ", days)}: {string.Join(", ", rows)}");

                int Collect(int day)
                {
                    server.Clock.AdjustTime(start.AddDays(day));
                    int row = calendar.GetDailyRewards(record).Row.Counter;
                    calendar.GrantDailyReward(record);
                    return row;
                }
            });
        }
    }

    [Fact]
    public async Task EndBoostersThatBeganInTheFuture()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await server.LogIn("device");
        DateTimeOffset start = server.Clock.GetUtcNow();
        await server.Change(player, record =>
        {
            record.Level = 2;
            server.Get<Prizes>().Give(record, "steal_x2_30m_bundle");
        });
        server.Clock.Advance(TimeSpan.FromDays(365));
        await player.Pull(["TutorialGae"], "AppLoad");
        await player.Call("SaveBooster", new { boosterInternalDataId = "steal_x2_30m" });
        await player.Call("PurchaseWithVC", new { item_id = "daily_gems", TransactionId = "gift" });

        server.Clock.AdjustTime(start);
        Assert.Contains("daily_gems", await player.Call<string[]>("FetchStoreItemIds"));
        JsonElement bar = (await player.Pull(["TutorialGae"]))["TutorialGae"].GetProperty("active_event");
        Assert.InRange(bar.GetProperty("schedule").GetProperty("end_time").GetDateTimeOffset(), start, start.AddDays(2));
        await player.Call("FetchAllBoostersByType", new { boosterType = "Multiplier" });
        server.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(1, await server.Look(player, record => server.Get<Boosters>().Multiplier(record, Boosters.STEALS)));
    }

    [Fact]
    public async Task ForgetABoostThatBeganInTheFuture()
    {
        await using RunningServer server = await RunningServer.Start(changeContent: (_, text) => text
            .Replace("[3, 3, 4, 4, 5]", "[3600]", StringComparison.Ordinal));
        TestPlayer player = await server.LogIn();
        var building = new { ItemId = "island_1_item_1" };
        await player.Call("PurchaseAndBuildItem", building);
        DateTimeOffset start = server.Clock.GetUtcNow();
        server.Clock.AdjustTime(start.AddDays(365));
        await player.Call("StartBoostIslandItem", building);

        server.Clock.AdjustTime(start);
        await player.Call("GetPlayerIslandItems", new { Level = 1 });
        server.Clock.Advance(TimeSpan.FromHours(1));
        await player.Call("CompleteIslandItemBuild", building);
    }

    /// <summary>A contest that starts only in a year would block the place of all others until then.</summary>
    [Fact]
    public async Task ForgetAContestThatIsStillToCome()
    {
        await using RunningServer server = await RunningServer.Start();
        DateTimeOffset start = new(2027, 1, 14, 13, 0, 0, TimeSpan.Zero);
        server.Clock.SetUtcNow(start);
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => record.Level = 9);
        await player.Pull(["TournamentA"]);
        await server.Change(player, record => ((IRaidCounter)server.Get<HarvestCup>()).Count(record, "attack", 50));
        Assert.Contains("TournamentA", await player.Pull(["TournamentA"]));

        server.Clock.AdjustTime(start.AddDays(-365));
        Assert.Empty(await player.Pull(["TournamentA"]));
    }

    /// <summary>The season of the wrong date may still hold prizes to collect, but a purchase of gold belongs to the present season.</summary>
    [Fact]
    public async Task TurnThePresentSeasonToGold()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await JoinSeason(server);
        DateTimeOffset start = server.Clock.GetUtcNow();

        server.Clock.AdjustTime(start.AddDays(-365));
        await player.Pull(["SeasonPass"]);
        Assert.Equal("null", await player.Call("GetCompletedSeasonPass"));
        await player.Call("PurchaseWithVC", new { item_id = "season_pass_gold", TransactionId = "gold" });
        await player.Call("ConvertToSeasonPassPremium");
        Assert.True(await HasGold(player));
    }

    /// <summary>By the wrong date, the season seems to have ended, and gold is sold for the last time.</summary>
    [Fact]
    public async Task LeaveTheGoldOfTheLastChanceToTheSeason()
    {
        await using RunningServer server = await RunningServer.Start();
        TestPlayer player = await JoinSeason(server);
        DateTimeOffset start = server.Clock.GetUtcNow();
        server.Clock.AdjustTime(start.AddDays(365));
        await player.Pull(["SeasonPass"]);
        await player.Call("PurchaseWithVC", new { item_id = "season_pass_last_chance", TransactionId = "gold" });
        await player.Call("GrantCompletedSeasonPass");

        server.Clock.AdjustTime(start);
        Assert.True(await HasGold(player));
    }

    /// <summary>
    /// The machine starts with each of these dates, one after the other, and the player sees what their events have come to, before the clock
    /// is right again. On some days of a season, other events run.
    /// </summary>
    [Theory]
    [InlineData(1, "2000-01-01")]
    [InlineData(5, "2028-01-21")]
    [InlineData(9, "2027-02-10", "2029-07-01", "2000-01-01")]
    [InlineData(12, "2026-12-30", "2028-01-21")]
    [InlineData(15, "2027-05-09")]
    [InlineData(17, "2028-01-01", "2028-02-01")]
    [InlineData(19, "2026-08-01")]
    [InlineData(22, "2028-01-21")]
    [InlineData(26, "2027-02-01")]
    public async Task BringBackWhatPlayersHadInEvents(int day, params string[] wrong)
    {
        await using RunningServer server = await RunningServer.Start();
        DateTimeOffset start = new DateTimeOffset(2027, 1, 4, 18, 0, 0, TimeSpan.Zero).AddDays(day);
        server.Clock.SetUtcNow(start.AddDays(-1));
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => record.Level = 20);
        await Visit();

        server.Clock.SetUtcNow(start);
        await Visit();
        TimedEvents events = server.Get<TimedEvents>();
        await server.Change(player, record =>
        {
            foreach (string found in events.All.OfType<IOutcomeSource>().SelectMany(known => known.OnPillars(record).Keys).ToArray())
                server.Get<Actions>().Tell(record, new TurnPlayed(3, found, 0));
            foreach (string code in events.All.Where(known => known.Open(record) != null).SelectMany(known => known.OwnCurrencies))
                record.Balances.Add(code, 7);
        });
        (string before, Dictionary<string, long> balances) = await Visit();

        foreach (string date in wrong)
        {
            server.Clock.AdjustTime(DateTimeOffset.Parse(date, System.Globalization.CultureInfo.InvariantCulture));
            await Visit();
            await player.Call("GrantCompletedSeasonPass");
            await player.Call("CompleteSeasonPass");
            foreach (IContest contest in events.All.OfType<IContest>())
                await server.Change(player, record => (contest as Contest)?.Pay(record));
            await Visit();
        }

        server.Clock.AdjustTime(start);
        (string after, Dictionary<string, long> left) = await Visit();
        Assert.Equal(before, after);
        Assert.Equal(balances, left.Where(amount => balances.ContainsKey(amount.Key)).ToDictionary());

        async Task<(string Events, Dictionary<string, long> Balances)> Visit()
        {
            player = await server.LogIn("device");
            Dictionary<string, JsonElement> all = await player.Pull([.. server.Get<TimedEvents>().All.Select(known => known.Id)], "AppLoad");
            await player.Call("GetDuelState");
            string[] own = [.. server.Get<TimedEvents>().All.SelectMany(known => known.OwnCurrencies)];
            return (JsonSerializer.Serialize(all, new JsonSerializerOptions { WriteIndented = true }),
                await server.Look(player, record => record.Balances.All()
                    .Where(amount => own.Contains(amount.Key) && amount.Value != 0).OrderBy(amount => amount.Key).ToDictionary()));
        }
    }

    /// <summary>The bar waits for the player's second level, which is reached while the clock is a year ahead.</summary>
    [Fact]
    public async Task EndTheFirstBarInTime()
    {
        await using RunningServer server = await RunningServer.Start();
        DateTimeOffset start = server.Clock.GetUtcNow();
        TestPlayer player = await server.LogIn("device");
        await player.Pull(["TutorialGae"], "AppLoad");
        server.Clock.AdjustTime(start.AddDays(365));
        await server.Change(player, record => record.Level = 2);
        await player.Pull(["TutorialGae"], "AppLoad");

        server.Clock.AdjustTime(start.AddHours(1));
        await player.Pull(["TutorialGae"], "AppLoad");
        server.Clock.AdjustTime(start.AddDays(3));
        await player.Pull(["TutorialGae"], "AppLoad");
        Assert.False(await server.Look(player, record => server.Get<EventCalendar>().IsAhead(record, "TutorialGae", server.Clock.GetUtcNow())));
    }

    /// <summary>
    /// A machine that has lost the time corrects its clock shortly after the start. By a clock that is months ahead, another album would
    /// begin.
    /// </summary>
    [Theory]
    [InlineData("2000-01-01")]
    [InlineData("2027-01-02")]
    [InlineData("2027-02-12")]
    [InlineData("2027-05-09")]
    [InlineData("2028-01-21")]
    [InlineData("2028-01-21", "2027-05-09", "2026-06-01")]
    [InlineData("2028-01-21", "2026-12-20")]
    public async Task KeepTheAlbumAndItsCards(params string[] wrong)
    {
        await using RunningServer server = await RunningServer.Start(isForDevelopers: true);
        DateTimeOffset start = new(2027, 1, 21, 12, 0, 0, TimeSpan.Zero);
        server.Clock.SetUtcNow(start);
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => record.Level = 14);
        await Visit();
        await player.Call("CheatsFillAlbums");
        await player.Call("CheatsFillMidchase");

        foreach (string date in wrong)
        {
            server.Clock.AdjustTime(DateTimeOffset.Parse(date, System.Globalization.CultureInfo.InvariantCulture));
            await Visit();
        }
        server.Clock.AdjustTime(start);
        string metadata = await Visit();
        string[] wanted = [.. (await server.Look(player, record => server.Get<KnownCards>().Running(record).ToArray()))
            .SelectMany(set => set.Cards).Select(card => card.Id)];
        Assert.Equal(wanted.Order(), (await server.Look(player, CardCopies.All)).Keys.Order());

        // The game can't show cards of which it doesn't hear at its start.
        Assert.All(wanted, card => Assert.Contains($"\"{card}\"", metadata));

        async Task<string> Visit()
        {
            player = await server.LogIn("device");
            string answer = await player.Call("GetStaticMetadata");
            await player.Pull(["SeasonalAlbums", "MidChase"], "AppLoad");
            await player.Call("GetCollection");
            return answer;
        }
    }

    /// <summary>Returns a player in the middle of a season, with enough gems for its gold.</summary>
    private static async Task<TestPlayer> JoinSeason(RunningServer server)
    {
        server.Clock.SetUtcNow(new(2027, 1, 14, 13, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn("device");
        await server.Change(player, record => (record.Level, record.Balances["GM"]) = (11, 1000));
        await player.Pull(["SeasonPass"]);
        return player;
    }

    private static async Task<bool> HasGold(TestPlayer player) =>
        (await player.Pull(["SeasonPass"]))["SeasonPass"].GetProperty("season_pass_progress").GetProperty("is_premium").GetBoolean();
}
