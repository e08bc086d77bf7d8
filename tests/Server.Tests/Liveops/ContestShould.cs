using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class ContestShould : IAsyncLifetime
{
    private const string CUP = "TournamentA", RACE = "TournamentB";

    /// <summary>The start and end of a cup. There are races on the Sundays before and after it.</summary>
    private static readonly DateTimeOffset start = new(2027, 1, 14, 12, 0, 0, TimeSpan.Zero), end = new(2027, 1, 16, 11, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;

    public async ValueTask InitializeAsync() => server = await RunningServer.Start();

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <summary>Scores as shares of the usual score, with the rank and the prize that each leads to.</summary>
    public static TheoryData<double, int, (string Code, uint Amount)[]> Scores => new()
    {
        { 1, 6, [("CN", 35), ("ST", 45)] },
        { 2, 2, [("CN", 70), ("ST", 85)] },
        { 0.1, 19, [("ST", 15)] },
    };

    [Theory]
    [MemberData(nameof(Scores))]
    public async Task PayTheUsualScoreAtRankSix(double share, int rank, (string Code, uint Amount)[] expected)
    {
        int points = (int)(share * server.Get<Content>().Get<Dictionary<string, RivalsFile>>("tournaments/rivals")[CUP].First);
        server.Clock.SetUtcNow(start.AddMinutes(5));
        TestPlayer player = await Join("device", CUP, points);
        server.Clock.SetUtcNow(end.AddSeconds(-1));
        Assert.Equal("null", await player.Call("GetCompletedTournament", new { liveopsId = CUP }));

        server.Clock.SetUtcNow(end);
        JsonElement result = await player.Call<JsonElement>("GetCompletedTournament", new { liveopsId = CUP });
        JsonElement own = result.GetProperty("ownerRecord");
        Assert.Equal((rank, points), (own.GetProperty("rank").GetInt32(), own.GetProperty("score").GetInt32()));
        Assert.Equal(Enumerable.Range(1, 20), result.GetProperty("records").EnumerateArray().Select(record => record.GetProperty("rank").GetInt32()));

        Dictionary<string, long> before = await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        Dictionary<string, long> after = await player.Call<Dictionary<string, long>>("GetPlayerVirtualCurrency");
        VCMultipliersConfig multipliers = server.Get<Prizes>().Multipliers;
        Assert.Equal(
            expected.ToDictionary(won => won.Code, won => PrizeScaling.Scale(multipliers, "by_island", 9, won.Code, won.Amount)),
            after.Where(entry => entry.Value != before[entry.Key]).ToDictionary(entry => entry.Key, entry => entry.Value - before[entry.Key]));
        Assert.Equal("null", await player.Call("GetCompletedTournament", new { liveopsId = CUP }));
    }

    /// <summary>All players of a contest see the same board, no matter who joined first.</summary>
    [Theory]
    [InlineData(CUP, 20)]
    [InlineData(RACE, 5)]
    public async Task BringPlayersTogether(string contest, int places)
    {
        server.Clock.SetUtcNow(contest == CUP ? start : new DateTimeOffset(2027, 1, 10, 13, 0, 0, TimeSpan.Zero));
        TestPlayer[] players = [.. await Task.WhenAll(Enumerable.Range(0, 3).Select(i => Join($"device {i}", contest, 60 + 10 * i)))];
        string?[] boards = await Task.WhenAll(players.Select(async player =>
        {
            JsonElement board = await player.Call<JsonElement>("GetTournamentLeaderboard", new { liveopsId = contest });
            Assert.Equal(player.Id, board.GetProperty("ownerRecord").GetProperty("owner_id").GetString());
            return board.GetProperty("records").GetRawText();
        }));
        Assert.Single(boards.Distinct());
        JsonElement[] records = [.. JsonDocument.Parse(boards[0]!).RootElement.EnumerateArray()];
        Assert.Equal(places, records.Length);
        Assert.Equal(
            players.Reverse().Select(player => player.Id),
            records.Select(record => record.GetProperty("owner_id").GetString()!).Intersect(players.Select(player => player.Id)));
    }

    /// <summary>The content can plan more places than there are neighbours.</summary>
    [Fact]
    public async Task FillEveryPlaceWithSomebodyElse()
    {
        await using RunningServer crowded = await RunningServer.Start(changeContent: (name, text) =>
            Path.GetFileName(name) == "cup.json"
                ? text.Replace("\"bucket_capacity\": 20", "\"bucket_capacity\": 100", StringComparison.Ordinal) : text);
        crowded.Clock.SetUtcNow(start);
        TestPlayer player = await crowded.LogIn();
        await crowded.Change(player, record => record.Level = 9);
        await player.Pull([CUP]);
        await crowded.Change(player, record => ((IRaidCounter)crowded.Get<HarvestCup>()).Count(record, "attack_blocked", bet: 50));
        JsonElement[] records = [.. (await player.Call<JsonElement>("GetTournamentLeaderboard", new { liveopsId = CUP }))
            .GetProperty("records").EnumerateArray()];
        Assert.Equal(100, records.DistinctBy(record => record.GetProperty("owner_id").GetString()).Count());
        Assert.Equal(100, records.DistinctBy(record => record.GetProperty("metadata").GetString()).Count());
    }

    /// <summary>The board stays unchanged until the last player has collected their result, and is deleted then.</summary>
    [Fact]
    public async Task KeepAResultForAYearAndNoBoardLongerThanThat()
    {
        server.Clock.SetUtcNow(start);
        TestPlayer early = await Join("device", CUP, 100), late = await Join("other device", CUP, 60);
        server.Clock.SetUtcNow(end);
        string result = await late.Call("GetCompletedTournament", new { liveopsId = CUP });
        await early.Call("GrantCompletedTournament", new { liveopsId = CUP });

        server.Clock.SetUtcNow(end.AddYears(1));
        late = await server.LogIn("other device");
        Assert.Equal(result, await late.Call("GetCompletedTournament", new { liveopsId = CUP }));
        await late.Call("GrantCompletedTournament", new { liveopsId = CUP });
        Assert.Equal(0, await server.Look(late, player => player.Store.Value<long>(
            "SELECT (SELECT count(*) FROM contest_boards) + (SELECT count(*) FROM contestants)")));
        Assert.Equal("null", await late.Call("GetTournamentLeaderboard", new { liveopsId = CUP }));
    }

    /// <summary>The machine's clock is ahead for one start, in the first case by a year, when the next cup runs.</summary>
    [Theory]
    [InlineData(364)]
    [InlineData(3)]
    public async Task PayEachRunOnceAlsoAfterAWrongDate(int days)
    {
        server.Clock.SetUtcNow(start);
        TestPlayer player = await Join("device", CUP, 60);
        server.Clock.SetUtcNow(start.AddDays(days));
        await player.Pull([CUP, RACE], "AppLoad");
        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        await player.Pull([CUP, RACE], "AppLoad");

        server.Clock.AdjustTime(start.AddHours(1));
        Assert.Empty(await player.Pull([CUP], "AppLoad"));
        await server.Change(player, record => ((IRaidCounter)server.Get<HarvestCup>()).Count(record, "attack_blocked", 50));
        server.Clock.SetUtcNow(end);
        Assert.Equal("null", await player.Call("GetCompletedTournament", new { liveopsId = CUP }));

        server.Clock.SetUtcNow(start.AddDays(364));
        Assert.Contains(CUP, await player.Pull([CUP], "AppLoad"));
    }

    /// <summary>The game's board has one place for contests, which an uncollected result still takes.</summary>
    [Fact]
    public async Task WaitWithTheNextOneForAResultToBeCollected()
    {
        server.Clock.SetUtcNow(start);
        TestPlayer player = await Join("device", CUP, 60), stranger = await Join("other device", CUP, 45);

        // In its last seconds a contest is only sent to players who will get a result.
        server.Clock.SetUtcNow(end.AddSeconds(-20));
        Assert.Empty(await stranger.Pull([CUP, RACE]));
        Assert.Contains(CUP, await player.Pull([CUP, RACE]));

        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 17, 13, 0, 0, TimeSpan.Zero));
        Assert.Equal("null", await stranger.Call("GetCompletedTournament", new { liveopsId = CUP }));
        Assert.Contains(RACE, await stranger.Pull([CUP, RACE]));
        Assert.Empty(await player.Pull([CUP, RACE]));

        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        Assert.Contains(RACE, await player.Pull([CUP, RACE]));
    }

    /// <summary>The board is deleted with the last result, and a copy of the player's data may be from before that.</summary>
    [Fact]
    public async Task AcceptAPlayerWhoseDataAreOlderThanTheResult()
    {
        server.Clock.SetUtcNow(start);
        TestPlayer player = await Join("device", CUP, 60);
        PlayerCopy copy = await server.Look(player, record => new PlayerCopy(record.Store, record.Id, start));
        server.Clock.SetUtcNow(end);
        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        await server.Change(player, record => copy.PutInto(record.Store));

        Assert.Equal("null", await player.Call("GetTournamentLeaderboard", new { liveopsId = CUP }));
        Assert.Equal("null", await player.Call("GetCompletedTournament", new { liveopsId = CUP }));
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 17, 13, 0, 0, TimeSpan.Zero));
        Assert.Contains(RACE, await player.Pull([CUP, RACE]));
    }

    /// <summary>Duels and contests appear at the same place in the game, so only one of them runs at a time.</summary>
    [Fact]
    public async Task ShareItsPlaceWithDuels()
    {
        const string DUEL = "Duel";
        string[] all = [CUP, RACE, DUEL];
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 8, 12, 0, 0, TimeSpan.Zero));
        TestPlayer player = await server.LogIn();
        await server.Change(player, record => record.Level = 9);
        Assert.Equal([DUEL], (await player.Pull(all)).Keys);
        await player.Call("StartDuel", new { });

        // The duel has ended while the player was away.
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 10, 13, 0, 0, TimeSpan.Zero));
        Assert.Equal([DUEL], (await player.Pull(all)).Keys);
        await player.Call("AcknowledgeDuelResult", new { });
        Assert.Equal([RACE], (await player.Pull(all)).Keys);

        await server.Change(player, record => ((IRaidCounter)server.Get<HarbourRace>()).Count(record, "attack", 5));
        server.Clock.SetUtcNow(new DateTimeOffset(2027, 1, 21, 13, 0, 0, TimeSpan.Zero));
        Assert.Empty(await player.Pull(all));
        await player.Call("GrantCompletedTournament", new { liveopsId = RACE });
        Assert.Equal([DUEL], (await player.Pull(all)).Keys);
    }

    /// <summary>The server's own prizes, which take the place of broken ones, may be others.</summary>
    [Fact]
    public async Task KeepTheResultWhileItsContentIsBroken()
    {
        await server.DisposeAsync();
        server = await RunningServer.Start(hasOwnContent: true);
        server.Clock.SetUtcNow(start);
        TestPlayer player = await Join("device", CUP, 60);
        server.Clock.SetUtcNow(end);
        string file = Path.Combine(server.Folder, "content/tournaments/cup.json"), own = File.ReadAllText(file);
        await server.RestartAfter(() => File.WriteAllText(file, own + ","));
        await player.Call("GrantCompletedTournament", new { liveopsId = CUP });
        await server.RestartAfter(() => File.WriteAllText(file, own));
        Assert.NotEqual("null", await player.Call("GetCompletedTournament", new { liveopsId = CUP }));
    }

    /// <summary>Logs in a player who joins the contest and has that many points.</summary>
    private async Task<TestPlayer> Join(string device, string contest, int points)
    {
        TestPlayer player = await server.LogIn(device);
        await server.Change(player, record => record.Level = 9);
        Assert.Contains(contest, await player.Pull([contest]));
        await server.Change(player, record =>
        {
            IRaidCounter counter = contest == CUP ? server.Get<HarvestCup>() : server.Get<HarbourRace>();
            Assert.Equal(points, counter.Count(record, "attack_blocked", points / 5)!.Points);
        });
        return player;
    }
}
