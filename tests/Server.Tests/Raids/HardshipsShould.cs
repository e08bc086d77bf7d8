/*
 * Checks how raids strike a player who is away or idle: how often they come, what they cost and
 * who is spared. Each test runs against its own server with a clock that moves only when the test
 * moves it. Settle makes a player worth raiding, the test then shifts the clock and starts logins
 * or reports turns, and Hear collects the raids from the player's notifications. Hear deletes what
 * it reads, so every count covers just the time since the previous call, and a test that needs two
 * separate counts must call it between them.
 */
using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server.Tests;

public sealed class HardshipsShould : IAsyncLifetime
{
    /// <summary>
    /// LEVEL is both the default of Settle and the island that the friends' test asks for.
    /// COIN_VALUE scales the limit on one theft: 60 * 350 = 21,000 coins.
    /// </summary>
    private const int LEVEL = 10, COIN_VALUE = 350;
    /// <summary>
    /// Notification codes that count as raids. Hear drops notes with other codes.
    /// </summary>
    private const int STOLEN = 1, ATTACKED = 2;

    private RunningServer server = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        // The month test takes its first day from this reading, and its first session may start at
        // this very hour, so a later start would make the clock run backwards there.
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 4, 7, 0, 0, TimeSpan.Zero));
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>Raids by neighbours liven up the game, but must not cost players much.</summary>
    [Theory]
    [InlineData(new[] { 7, 10, 13, 17, 21 }, 1, 30, 120)]
    [InlineData(new[] { 19 }, 3, 10, 30)]
    public async Task StayWithinTheirBoundsForAMonth(int[] hours, int everyDays, int fewest, int most)
    {
        // Each session lasts 25 minutes and counts 8 steps a minute, 200 in all, though only one
        // turn a minute is reported.
        const int DAYS = 30, MINUTES = 25, TURNS_PER_MINUTE = 8;
        TestPlayer player = await Settle();
        DateTimeOffset start = server.Clock.GetUtcNow().Date, left = server.Clock.GetUtcNow();
        var suffered = new List<Suffered>();

        for (int day = 0; day < DAYS; day += everyDays)
        {
            foreach (int hour in hours)
            {
                // The implicit conversion from Date gave start the machine's own offset, so only
                // its clock reading is used here and paired with offset zero. The hours must
                // ascend within a day and lie more than 25 minutes apart to keep the clock going
                // forward.
                server.Clock.SetUtcNow(new DateTimeOffset(start.AddDays(day).AddHours(hour).DateTime, TimeSpan.Zero));
                DateTimeOffset entered = server.Clock.GetUtcNow();
                // The login settles what happened since LastSeen, which the previous session wrote
                // at its end.
                await server.Change(player, record => server.Get<Logins>().Start(record, false, []));
                List<Suffered> away = await Hear(player);
                Assert.InRange(away.Count, 0, 2);
                // Nobody is raided within six hours of leaving. With five sessions a day the
                // daytime gaps are too short for that: left at 07:25, the earliest blow would be
                // 13:25, but the next login is at 10:00. Only the night from 21:25 to 07:00 leaves
                // room.
                Assert.All(away, blow => Assert.InRange(blow.At, left.AddHours(6), entered));

                for (int minute = 0; minute < MINUTES; minute++)
                {
                    // The turn is reported before the clock moves, so the first one falls on the
                    // moment of entry and the last one a minute before leaving.
                    await server.Change(player, record =>
                    {
                        record.Statistics.Add("steps", TURNS_PER_MINUTE);
                        server.Get<Actions>().Tell(record, new TurnPlayed(1, null, 0));
                    });
                    server.Clock.Advance(TimeSpan.FromMinutes(1));
                }
                List<Suffered> here = await Hear(player);
                Assert.InRange(here.Count, 0, 1);
                // The first ten minutes after entering are free of raids, even for a player who
                // keeps playing.
                Assert.All(here, blow => Assert.True(blow.At >= entered.AddMinutes(10)));

                suffered.AddRange([.. away, .. here]);
                // A building left broken would shield the island from further attacks and so thin
                // out the raids that the test counts.
                await Repair(player);
                left = server.Clock.GetUtcNow();
                // No socket is open here whose closing could update LastSeen, so the end of the
                // session is written by hand.
                await server.Change(player, record => record.LastSeen = left);
            }
        }

        // The upper bounds follow from the smaller ones: 30 days with at most 4 raids make 120,
        // and 10 sessions with at most 2 + 1 raids make 30.
        Assert.InRange(suffered.Count, fewest, most);
        Assert.Contains(suffered, blow => blow.Code == STOLEN);
        Assert.Contains(suffered, blow => blow.Code == ATTACKED);
        // Midnight plus 24 + 7 hours is 07:00 on the second day, one full day after the player was
        // settled.
        Assert.All(suffered, blow => Assert.True(blow.At >= start.AddHours(24 + 7)));
        Assert.All(suffered.Where(blow => blow.Code == STOLEN), blow => Assert.InRange(blow.Amount, 1, 60 * COIN_VALUE));
        // Days without a raid form no group, so these limits speak only of days that had one.
        foreach (var day in suffered.GroupBy(blow => blow.At.Date))
        {
            Assert.InRange(day.Count(), 1, 4);
            Assert.InRange(day.Count(blow => blow.Code == STOLEN), 0, 2);
        }
    }

    /// <summary>
    /// The first case is spared for its level alone and the second for its age of 20 hours alone;
    /// the third passes both thresholds and suffers two raids.
    /// </summary>
    [Theory]
    [InlineData(4, 48, 0)]
    [InlineData(5, 20, 0)]
    [InlineData(5, 48, 2)]
    public async Task SpareBeginners(int level, int hoursAway, int expected)
    {
        TestPlayer player = await Settle(level);
        server.Clock.Advance(TimeSpan.FromHours(hoursAway));
        // Shortens the absence to 13 hours, which is enough for both raids, while the player's age
        // stays at 48 hours.
        if (expected > 0)
            await server.Change(player, record => record.LastSeen = server.Clock.GetUtcNow().AddHours(-13));

        await server.Change(player, record => server.Get<Logins>().Start(record, false, []));
        Assert.Equal(expected, (await Hear(player)).Count);
    }

    /// <summary>A game in the background stays connected all day, so only turns show that the player is there.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0)]
    public async Task ComeWhileAGameIsOpenButNotPlayed(bool isPlayedToTheEnd, int expected)
    {
        TestPlayer player = await Settle();
        // Gets past the first day, in which no raids come. LastSeen is then set to the present, so
        // these 30 hours don't count as absence.
        server.Clock.Advance(TimeSpan.FromHours(30));
        await server.Change(player, record => record.LastSeen = server.Clock.GetUtcNow());
        DateTimeOffset entered = await LastSeen();
        using (await RawSocket.Connect(server, player))
        {
            server.Clock.Advance(TimeSpan.FromMinutes(5));
            // This turn comes five minutes after entry, so the last sign of the player differs
            // from entered even if no other turn follows. The loop below depends on that
            // difference to end.
            await Play();
            server.Clock.Advance(TimeSpan.FromHours(13));
            if (isPlayedToTheEnd)
                await Play();
        }

        // The server notices the closed socket in its own time. The wait uses the system's time
        // because the server's clock stands still meanwhile.
        while (await LastSeen() == entered)
            await Task.Delay(TimeSpan.FromMilliseconds(1), TimeProvider.System);
        await server.Change(player, record => server.Get<Logins>().Start(record, false, []));

        Assert.Equal(expected, (await Hear(player)).Count);

        Task Play() => server.Change(player, record => server.Get<Actions>().Tell(record, new TurnPlayed(1, null, 0)));
        Task<DateTimeOffset> LastSeen() => server.Look(player, record => record.LastSeen);
    }

    /// <summary>A neighbour never has the player's own name.</summary>
    [Theory]
    [InlineData("Ada", "Otto")]
    [InlineData("otto", "Little Otto")]
    public async Task ExplainShieldsOnce(string name, string raider)
    {
        // Level 3 is below the level at which ordinary raids begin, so the single blow can come
        // only from the explanation of shields.
        TestPlayer player = await Settle(3);
        await server.Change(player, record =>
        {
            record.DisplayName = name;
            record.Balances["SH"] = 0;
            server.Get<Actions>().Tell(record, new IslandCompleted(2));
        });
        await Play(0);
        // Neither turn without a shield may bring the raid, or IsBlocked would be false below. The
        // turn after the blocked raid must not bring a second one.
        server.Clock.Advance(TimeSpan.FromMinutes(2));
        await Play(0);
        await Play(2);
        await Play(1);
        Suffered blow = Assert.Single(await Hear(player));
        Assert.True(blow.IsBlocked);
        Assert.Equal(raider, blow.Name);

        // Raises the shields to at least this number and never lowers them.
        Task Play(int shields) => server.Change(player, record =>
        {
            record.Balances["SH"] = Math.Max(record.Balances["SH"], shields);
            server.Get<Actions>().Tell(record, new TurnPlayed(1, null, 0));
        });
    }

    [Fact]
    public async Task LetPlayersOfOneServerRaidEachOther()
    {
        RaidingPlayer ada = new(server, await Settle()), ben = new(server, await Settle());
        await ada.Player.Call("SendFriendRequest", new { userId = ben.Player.Id });
        await ben.Player.Call("SendFriendRequest", new { userId = ada.Player.Id });
        server.Clock.Advance(TimeSpan.FromHours(30));

        // One shield stops exactly one attack: the first is answered with 2 for blocked, the
        // second with 1 for a hit.
        await server.Change(ben.Player, record => record.Balances["SH"] = 1);
        await ada.Reveal("Attack");
        Assert.Equal(2, await Attack(ada, ben));
        server.Clock.Advance(TimeSpan.FromMinutes(5));
        await ada.Reveal("Attack");
        Assert.Equal(1, await Attack(ada, ben));

        // An island with a broken building can't be attacked.
        Assert.False((await Choose(ada, ben)).GetProperty("is_available").GetBoolean());
        List<Suffered> heard = await Hear(ben.Player);
        Assert.Equal([true, false], heard.Select(blow => blow.IsBlocked));
        JsonElement island = await ben.Player.Call<JsonElement>("GetPlayerIslandItems", new { level = LEVEL });
        JsonElement broken = island.GetProperty("items").EnumerateArray().Single(item => item.GetProperty("is_broken").GetBoolean());
        Assert.Equal(heard[1].Building, RaidingPlayer.Text(broken, "id"));
        Assert.Equal(ada.Player.Id, RaidingPlayer.Text(broken.GetProperty("attacker_info"), "id"));

        // The raided player finds the attacker among the targets for revenge.
        JsonElement found = await ben.Find("Attack");
        Assert.Equal([ada.Player.Id], found.GetProperty("attackers").EnumerateArray().Select(attacker => RaidingPlayer.Text(attacker, "id")));
        await ben.Reveal("Attack");
        Assert.Equal(1, await Attack(ben, ada));
    }

    /// <summary>A thief who leaves before the first chest gets little, and the friend must not lose more than that.</summary>
    [Fact]
    public async Task CostNoMoreThanTheThiefGets()
    {
        RaidingPlayer ada = new(server, await Settle()), ben = new(server, await Settle());
        await ada.Player.Call("SendFriendRequest", new { userId = ben.Player.Id });
        await ben.Player.Call("SendFriendRequest", new { userId = ada.Player.Id });
        server.Clock.Advance(TimeSpan.FromHours(30));
        await server.Change(ben.Player, record => record.Balances["CN"] = 100_000_000);
        // Both balances are read before the turn, which brings no coins itself, so the differences
        // below come from the steal alone.
        long adas = await ada.Coins, bens = await ben.Coins;

        await ada.Reveal("Steal");
        JsonElement steal = await ada.Player.Call<JsonElement>("FindSpecificStealMatch", new { opponentId = ben.Player.Id });
        Assert.NotEqual("", RaidingPlayer.Text(steal.GetProperty("opponent"), "avatar"));
        string match = await ada.Open(steal, "steal");
        await ada.Send(match, 4, new { bet = 1, is_bet_version = true, lite_mode = false, opened_boxes = 0, messageId = "home" });
        Assert.Equal(await ada.Coins - adas, bens - await ben.Coins);
        // Without this the equality above would also hold if nobody gained or lost anything.
        Assert.NotEqual(bens, await ben.Coins);
    }

    /// <summary>
    /// If lite mode protected absent players, a changed game could enter it before each end, and its player could never be raided.
    /// </summary>
    [Fact]
    public async Task ReachPlayersWhoHaveLeftInLiteMode()
    {
        TestPlayer player = await Settle();
        server.Clock.Advance(TimeSpan.FromHours(30));
        await player.Call("EnterLiteMode");
        foreach (bool isHere in (bool[])[false, true])
        {
            // Lite mode holds raids off only while the player is here; once away, the same player
            // can be raided.
            Assert.Equal(!isHere, await server.Look(
                player, record => server.Get<Hardships>().MayCome(record, OutcomeIds.STEAL, server.Clock.GetUtcNow(), isHere)));
        }
    }

    private static async Task<JsonElement> Choose(RaidingPlayer raider, RaidingPlayer victim) =>
        await raider.Player.Call<JsonElement>("FindSpecificAttackMatch", new { opponentId = victim.Player.Id });

    private static async Task<long> Attack(RaidingPlayer raider, RaidingPlayer victim)
    {
        JsonElement found = await Choose(raider, victim);
        Assert.True(found.GetProperty("is_available").GetBoolean());
        // Shoots at the first building that still stands and returns the operation of the server's
        // answer, 1 for a hit and 2 for a blocked shot.
        return (await raider.Shoot(await raider.Open(found, "attack"), RaidingPlayer.Standing(found))).Operation;
    }

    /// <summary>Logs in a player with a half-built island, some coins and no shield.</summary>
    private async Task<TestPlayer> Settle(int level = LEVEL)
    {
        TestPlayer player = await server.LogIn();
        await server.Change(player, record =>
        {
            record.Level = level;
            record.Balances["CN"] = 10_000_000;
            record.Balances["SH"] = 0;
            string[] buildings = [.. server.Get<IslandStores>()[level].Items.Take(3).Select(item => item.Id)];
            server.Get<Islands>().PutUp(record, buildings);
        });
        return player;
    }

    private Task Repair(TestPlayer player) => server.Change(player, record =>
    {
        PlayerIsland island = server.Get<Islands>().Of(record);
        IslandStore.Item[] broken = [.. island.Store.Items.Where(item => island[item.Id] is { IsBroken: true })];
        // Even several raids between two repairs may leave no more than one building broken.
        Assert.InRange(broken.Length, 0, 1);
        foreach (IslandStore.Item item in broken)
            island.Improve(item, server.Clock.GetUtcNow());
    });

    /// <summary>The raids on the player since the last call.</summary>
    private Task<List<Suffered>> Hear(TestPlayer player) => server.Look(player, record =>
    {
        var notifications = server.Get<Notifications>();
        List<Notification> notes = notifications.List(record, 0, 100);
        // Notes of every code are deleted, so that the next call starts from an empty list.
        notes.ForEach(note => notifications.Delete(record, note.Id));
        return notes.Where(note => note.Code is STOLEN or ATTACKED).Select(note => new Suffered(note)).ToList();
    });

    /// <summary>
    /// The content is parsed once, but its fields are read on demand. A missing one throws only
    /// when asked for, so read Amount for thefts and Building for attacks.
    /// </summary>
    private sealed class Suffered(Notification note)
    {
        private readonly JsonElement content = JsonSerializer.Deserialize<JsonElement>(note.Content);

        public int Code => note.Code;
        public string Name => RaidingPlayer.Text(content, "name");
        public DateTimeOffset At => content.GetProperty("server_time").GetDateTimeOffset();
        public long Amount => content.GetProperty("amount").GetInt64();
        public bool IsBlocked => content.GetProperty("blocked").GetBoolean();
        public string Building => RaidingPlayer.Text(content, "itemId");
    }
}
