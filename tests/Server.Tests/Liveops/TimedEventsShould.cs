using System.Buffers.Text;
using System.Text.Json;
using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

public sealed class TimedEventsShould : IAsyncLifetime
{
    private static readonly DateTimeOffset monday = new(2027, 1, 4, 12, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start();
        await GoTo(monday);
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    [Fact]
    public async Task ReturnOnlyRunningEventsThatWereAskedFor()
    {
        await SetLevel(30);

        Assert.Equal("Gae", string.Join(' ', (await Pull("Gae", "NoSuchEvent")).Keys));
        Assert.Empty(await Pull("NoSuchEvent"));
        Assert.Empty(await Pull());

        await GoTo(monday.AddDays(7).AddHours(-1).AddMinutes(-1));
        Assert.Empty(await Pull("Gae"));
    }

    /// <summary>The game remembers by a run's id and dates what the player has seen of it.</summary>
    [Fact]
    public async Task KeepARunsIdAndDatesAndGiveTheNextRunOthers()
    {
        await SetLevel(5);
        JsonElement first = (await Pull("Gae"))["Gae"];
        await GoTo(monday.AddDays(3));
        JsonElement later = (await Pull("Gae"))["Gae"];

        Assert.Equal(first.GetProperty("active_event").ToString(), later.GetProperty("active_event").ToString());
        Assert.Equal("2027-01-07T12:00:00Z", later.GetProperty("server_time").GetString());
        Assert.Equal(1, later.GetProperty("status").GetInt32());
        Assert.Equal(("gae_20270104", 1, 2), Identity(first));
        Assert.Equal(("2027-01-04T12:00:00Z", "2027-01-11T11:00:00Z"), Dates(first));

        await GoTo(monday.AddDays(7));
        JsonElement next = (await Pull("Gae"))["Gae"];
        Assert.Equal("gae_20270111", Identity(next).Id);
        Assert.Equal(("2027-01-11T12:00:00Z", "2027-01-18T11:00:00Z"), Dates(next));
    }

    /// <summary>The game asks for all events at its start, before it knows under which conditions each one begins.</summary>
    [Theory]
    [InlineData(11, 0)]
    [InlineData(12, 1)]
    public async Task BeginWithTheGameOnlyOnTheirConditions(int level, int status)
    {
        const string config = "\"config\": {", trigger = """ "triggers": [{ "id": "AppLoad", "properties": { "Level": { "min": 12 } } }],""";
        await using RunningServer other = await RunningServer.Start(changeContent: (name, text) =>
            name == Path.Combine("gae", "event.json") ? text.Replace(config, config + trigger, StringComparison.Ordinal) : text);
        other.Clock.SetUtcNow(monday);
        TestPlayer reader = await other.LogIn();
        await other.Change(reader, session => session.Level = level);
        Assert.Equal(status, (await reader.Pull(["Gae"], "AppLoad"))["Gae"].GetProperty("status").GetInt32());
    }

    [Theory]
    [InlineData(8, false)]
    [InlineData(9, true)]
    public async Task ShowAPadlockOneLevelAhead(int level, bool isShown)
    {
        await SetLevel(level);
        Assert.Equal(isShown, (await Pull("DailyMissions")).ContainsKey("DailyMissions"));
    }

    /// <summary>The game ends the bar by itself after the duration in the content. The server must not pay on then.</summary>
    [Theory]
    [InlineData("\"duration\": 3600", 3600)]
    [InlineData("\"duration\": 0", 172800)]
    public async Task EndThePlayersFirstBarWithTheGame(string duration, int seconds)
    {
        await using RunningServer other = await RunningServer.Start(changeContent: (name, text) =>
            name == Path.Combine("gae", "tutorial.json") ? text.Replace("\"duration\": 172800", duration, StringComparison.Ordinal) : text);
        other.Clock.SetUtcNow(monday);
        TestPlayer newcomer = await other.LogIn();
        JsonElement bar = (await newcomer.Pull(["TutorialGae"]))["TutorialGae"].GetProperty("active_event");
        Assert.Equal(seconds, bar.GetProperty("config").GetProperty("duration").GetInt32());
        await other.Change(newcomer, session =>
        {
            session.Level = 2;
            other.Get<EventCalendar>().Open(session, monday);
        });
        Assert.Equal($"{monday.AddSeconds(seconds):yyyy-MM-ddTHH:mm:ssZ}", Dates((await newcomer.Pull(["TutorialGae"]))["TutorialGae"]).End);
    }

    /// <summary>Both sides start the two days at the moment at which the player reaches the level.</summary>
    [Fact]
    public async Task RunThePlayersFirstBarByTheirOwnClock()
    {
        await SetLevel(1);
        Assert.Equal("2027-02-03T12:00:00Z", Dates((await Pull("TutorialGae"))["TutorialGae"]).End);

        await GoTo(monday.AddHours(5));
        await server.Change(player, session =>
        {
            session.Level = 2;
            server.Get<EventCalendar>().Open(session, server.Clock.GetUtcNow());
        });
        await GoTo(monday.AddHours(20));
        Assert.Equal(("true", "2027-01-06T17:00:00Z"), (AsksForFirstBar(), Dates((await Pull("TutorialGae"))["TutorialGae"]).End));

        // The game changes to the weekly bar when the server sends an end that has passed.
        await GoTo(monday.AddDays(4));
        Assert.Equal(("false", "2027-01-06T17:00:00Z"), (AsksForFirstBar(), Dates((await Pull("TutorialGae"))["TutorialGae"]).End));
    }

    /// <summary>Points that the game had counted before the first bar ended still count there, until the game shows the next bar.</summary>
    [Fact]
    public async Task CountForTheBarThatTheGameShows()
    {
        await SetLevel(2);
        await Pull("TutorialGae");
        await GoTo(monday.AddDays(2).AddMinutes(3));
        Assert.Equal((true, false), await Attack());
        await Pull("Gae");
        Assert.Equal((false, true), await Attack());

        async Task<(bool First, bool Weekly)> Attack()
        {
            (bool, bool) counted = default;
            await server.Change(player, session => counted =
                (server.Get<FirstBar>().Add(session, "attack", 1) != null, server.Get<WeeklyBar>().Add(session, "attack", 1) != null));
            return counted;
        }
    }

    [Fact]
    public async Task SpareExperiencedPlayersTheFirstBar()
    {
        await SetLevel(13);
        await GoTo(monday.AddHours(1));

        Assert.Equal("false", AsksForFirstBar());
        Assert.Empty(await Pull("TutorialGae"));
    }

    /// <summary>The player had finished the level's island before the event began, so the steps start with the next island.</summary>
    [Fact]
    public async Task PayEachStepOfTheIslandRushOnce()
    {
        await SetLevel(5);
        await Pull("IslandRush");
        for (int level = 5; level <= 11; level++)
        {
            await server.Change(player, session =>
            {
                session.Level = level;
                server.Get<Actions>().Tell(session, new IslandCompleted(level - 1));
            });
            int prizes = (await player.Call<List<WaitingPrize>>("GetWaitingPrizes")).Count(prize => prize.Source == WaitingSources.RUSH);
            JsonElement rush = (await Pull("IslandRush"))["IslandRush"];
            Assert.Equal(prizes, rush.GetProperty("score").GetInt32());
            Assert.Equal(Math.Clamp(level - 5, 0, 5), prizes);
        }
    }

    /// <summary>There is nothing to build on the last level, so its prizes couldn't be won.</summary>
    [Fact]
    public async Task KeepTheIslandRushFromPlayersWithoutAnIsland()
    {
        int last = server.Get<IslandStores>().MaxLevel;
        await SetLevel(last);
        Assert.Empty(await Pull("IslandRush"));

        await SetLevel(last - 1);
        Assert.Single(await Pull("IslandRush"));
    }

    /// <summary>Games ask every minute, and a stored answer to that call takes as much room as a hundred turns.</summary>
    [Fact]
    public async Task StoreNoAnswerWhenNothingHasChanged()
    {
        string[] events = [.. server.Get<TimedEvents>().All.Select(known => known.Id)];
        for (int day = 0; day < 28; day++)
        {
            await GoTo(monday.AddDays(day).AddHours(1));
            await SetLevel(30);
            await Pull(events);
            server.Clock.Advance(TimeSpan.FromMinutes(1));
            Assert.Equal(200, (await player.TryCall("FetchAndActivateLiveopsEvents", new { includeList = events }, $"day {day}")).Status);
            Assert.Equal(0, await server.Look(player, session => session.Store.Value<long>("SELECT COUNT(*) FROM replies")));
        }
    }

    private string? AsksForFirstBar()
    {
        using JsonDocument claims = JsonDocument.Parse(Base64Url.DecodeFromChars(player.Token.Split('.')[1]));
        return claims.RootElement.GetProperty("vrs").GetProperty("tutorial_gae").GetString();
    }

    private Task<Dictionary<string, JsonElement>> Pull(params string[] ids) => player.Pull(ids);

    private static (string Id, int Lock, int Open) Identity(JsonElement entry)
    {
        JsonElement config = entry.GetProperty("active_event").GetProperty("config");
        return (config.GetProperty("id").GetString()!,
            config.GetProperty("starting_level_lock").GetInt32(), config.GetProperty("starting_level").GetInt32());
    }

    private static (string Start, string End) Dates(JsonElement entry)
    {
        JsonElement schedule = entry.GetProperty("active_event").GetProperty("schedule");
        return (schedule.GetProperty("start_time").GetString()!, schedule.GetProperty("client_end_time").GetString()!);
    }

    private Task SetLevel(int level) => server.Change(player, session => session.Level = level);

    private async Task GoTo(DateTimeOffset date)
    {
        server.Clock.SetUtcNow(date);
        player = await server.LogIn("device");
    }
}
