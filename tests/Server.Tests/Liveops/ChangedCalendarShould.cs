namespace Kestrane.Server.Tests;

/// <summary>The publisher changes the calendar while players have an album, a chase and a season pass.</summary>
public sealed class ChangedCalendarShould : IAsyncLifetime
{
    private const string START = "\"start\": \"2026-01-05T12:00:00Z\"", SEASON = "\"season\": 28";

    /// <summary>A date on which a chase runs, also by the calendars of these tests.</summary>
    private static readonly DateTimeOffset chaseDay = new(2027, 1, 24, 12, 0, 0, TimeSpan.Zero);

    private RunningServer server = null!;
    private TestPlayer player = null!;

    public async ValueTask InitializeAsync()
    {
        server = await RunningServer.Start(isForDevelopers: true, hasOwnContent: true);
        server.Clock.SetUtcNow(chaseDay);
        await Visit();
        await server.Change(player, record => record.Level = 14);
        await Visit();
        await player.Call("CheatsFillAlbums");
        await player.Call("CheatsFillMidchase");
    }

    public ValueTask DisposeAsync() => server.DisposeAsync();

    /// <param name="isOld">Whether the album began before the server stored the season of its cards.</param>
    [Theory]
    [InlineData(START, "\"start\": \"2025-12-08T12:00:00Z\"", false)]
    [InlineData(START, "\"start\": \"2025-12-08T12:00:00Z\"", true)]
    [InlineData(START, "\"start\": \"2025-12-06T10:00:00Z\"", false)]
    [InlineData(START, "\"start\": \"2025-12-06T10:00:00Z\"", true)]
    [InlineData(SEASON, "\"season\": 30", false)]
    [InlineData(SEASON, "\"season\": 30", true)]
    public async Task LeaveTheCardsInTheirAlbum(string line, string changed, bool isOld)
    {
        string[] cards = await Owned();
        if (isOld)
            await server.Change(player, record => record.Write<object>("card_seasons", null));
        await Change(line, changed);
        for (int visit = 0; visit < 2; visit++)
        {
            await Visit();
            Assert.Equal(cards, await Owned());
            Assert.Equal(cards, await Shown());
        }
    }

    /// <param name="days">The days after which the changed calendar's season begins. Players may collect the last one's prizes before.</param>
    [Theory]
    [InlineData("\"start\": \"2026-01-03T12:00:00Z\"", 0)]
    [InlineData("\"start\": \"2026-01-25T12:00:00Z\"", 2)]
    public async Task LeaveTheGoldPassToWhoeverHasBoughtIt(string changed, int days)
    {
        await server.Change(player, record => server.Get<Prizes>().Give(record, "pass_gold"));
        await PullPass();
        await player.Call("ConvertToSeasonPassPremium");
        await Change(START, changed);
        player = await server.LogIn("device");
        await player.Call("GrantCompletedSeasonPass");
        server.Clock.Advance(TimeSpan.FromDays(days));
        player = await server.LogIn("device");
        Assert.True(await PullPass());

        // The next season has a pass of its own.
        server.Clock.Advance(TimeSpan.FromDays(28));
        player = await server.LogIn("device");
        Assert.False(await PullPass());

        async Task<bool> PullPass() =>
            (await player.Pull(["SeasonPass"], "AppLoad"))["SeasonPass"].GetProperty("season_pass_progress").GetProperty("is_premium").GetBoolean();
    }

    /// <param name="isOld">See <see cref="LeaveTheCardsInTheirAlbum"/>.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task KeepTheCardsWhileItHasNoAlbum(bool isOld)
    {
        string[] cards = await Shown();
        if (isOld)
            await server.Change(player, record => record.Write<object>("card_seasons", null));
        await Change("\"SeasonalAlbums\"", "\"none\"");
        await Visit();
        Assert.Empty(await Shown());
        await Change("\"none\"", "\"SeasonalAlbums\"");
        await Visit();
        Assert.Equal(cards, await Shown());
        Assert.Equal(cards, await Owned());
    }

    [Fact]
    public async Task LetAnAlbumLastAsLongAsItWasToLastAtItsBeginning()
    {
        string[] cards = await Shown();
        await Change("\"lasts\": 84", "\"lasts\": 28");
        server.Clock.Advance(TimeSpan.FromDays(20));
        await Visit();
        Assert.Equal(9 * 9, (await Shown()).Intersect(cards).Count());
        server.Clock.Advance(TimeSpan.FromDays(64));
        await Visit();
        Assert.Empty((await Shown()).Intersect(cards));
    }

    /// <summary>By the changed calendar, the next album and its chase would have the cards of the last ones, and be complete at once.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task BeginTheNextAlbumWithoutCards(bool isOld)
    {
        string[] cards = await Owned();
        if (isOld)
            await server.Change(player, record => record.Write<object>("card_seasons", null));
        await Change(START, "\"start\": \"2026-03-30T12:00:00Z\"");
        server.Clock.SetUtcNow(chaseDay.AddDays(84));
        await Visit();
        string[] shown = await Shown();
        Assert.Equal(cards.Length, shown.Length);
        Assert.Empty(shown.Intersect(cards));

        // It may have seemed over only because the machine's clock was wrong.
        server.Clock.AdjustTime(chaseDay);
        await Visit();
        Assert.Equal(cards, await Shown());
        Assert.Equal(cards, await Owned());
    }

    /// <summary>The game loads the cards at its start, and can't show others.</summary>
    [Fact]
    public async Task TellTheGameOfAllCardsBeforeTheyBegin()
    {
        await Change(START, "\"start\": \"2026-03-30T12:00:00Z\"");
        server.Clock.SetUtcNow(chaseDay.AddDays(84));
        player = await server.LogIn("device");
        string metadata = await player.Call("GetStaticMetadata");
        await player.Pull(["SeasonalAlbums", "MidChase"], "AppLoad");
        await player.Call("GetCollection");
        Assert.All(await Shown(), card => Assert.Contains($"\"{card}\"", metadata));
    }

    private Task Change(string line, string changed) => server.RestartAfter(() =>
    {
        string file = Path.Combine(server.Folder, "content/liveops/calendar.json"), text = File.ReadAllText(file);
        Assert.Contains(line, text);
        File.WriteAllText(file, text.Replace(line, changed));
    });

    private async Task Visit()
    {
        player = await server.LogIn("device");
        await player.Pull(["SeasonalAlbums", "MidChase"], "AppLoad");
        await player.Call("GetCollection");
    }

    private async Task<string[]> Owned() => [.. (await server.Look(player, CardCopies.All)).Keys.Order()];

    private async Task<string[]> Shown() => [.. (await server.Look(player, record => server.Get<KnownCards>().Sets(record).ToArray()))
        .SelectMany(set => set.Cards).Select(card => card.Id).Order()];
}
