using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Prizes;

public sealed class CalendarShould : IDisposable
{
    private readonly MovedTime clock = new();
    private readonly StartedServer server;

    public CalendarShould() => server = new StartedServer(clock);

    public void Dispose() => server.Dispose();

    [Fact]
    public void GreetOnceADayAndKeepAllBooksEqual()
    {
        SetLevel();

        // Days since the last visit, and the day that the calendar then shows.
        (int, int)[] visits = [(0, 1), (1, 2), (1, 3), (3, 1), (1, 2), (1, 3), (1, 4), (1, 5), (1, 6), (1, 7)];
        foreach ((int daysAway, int dayInRow) in visits)
        {
            clock.Advance(TimeSpan.FromDays(daysAway));
            using StartedGame game = Start();
            DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
            Assert.Equal(dayInRow, calendar.dailyWeekly.tabs.FindIndex(day => day.IsLocked) + 1);

            // Two taps must give one present.
            game.Click(calendar.button);
            game.Click(calendar.button);
            CollectGifts(game);
            Books.Check(game, server, game.Find<GameManager>().Models.Player, game.Find<Router>());
            Assert.False(game.Find<GameManager>().Managers!.Features.Get<DailyRewardManger>().IsRewardWeekly());
        }
    }

    [Theory]
    [InlineData(1, "BS")]
    [InlineData(12, "CN")]
    public void ShowAsManyDaysAsTheContentHas(int days, string currency)
    {
        using var game = new PlayedPrizes(player => player.Level = 2);
        var calendar = (DailyRewardPopup)game.Await(game.Router.popUps.FindAsync("dailyRewardPopup"))!;
        IReadOnlyDictionary<string, object?>[] presents = [.. Enumerable.Range(1, days)
            .Select(day => new Dictionary<string, object?> { [currency] = (long)day })];
        var month = new DailyGiftData(1, [presents[0]], [7]);
        calendar.Render(new DailyGiftData(1, presents, [.. Enumerable.Range(1, days)]), month, isMonthlyGift: false, game.Router.prizeGranter);
        game.Router.popUps.Open(calendar).Forget("Opening the calendar");
        game.Run(1f);
        Assert.Equal(days, calendar.dailyWeekly.SceneObject.GetAllBelow<PrizePanel>().Count(panel => panel.IsShowingPrizes));
        Assert.True(HeadlessGame.CanClick(calendar.button));
    }

    [Fact]
    public void PayThePresentOnTheScreenWhenMidnightPasses()
    {
        SetLevel();
        using StartedGame game = Start();
        DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
        Player player = game.Find<GameManager>().Models.Player;
        long coins = player.GetCoins();

        clock.Advance(TimeSpan.FromDays(1));
        game.Click(calendar.button);
        CollectGifts(game);
        Assert.True(player.GetCoins() > coins);
        Books.Check(game, server, player, game.Find<Router>());
    }

    [Fact]
    public void GiveNothingThatTheServerRefuses()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedPrizes(player =>
        {
            player.Level = 2;
            player.Write("calendar", new { Date = DateOnly.MaxValue, InRow = 7, InTotal = 7, IsClaimed = false });
        }, network.Wrap);
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/GrantDailyReward", StringComparison.Ordinal)
            ? FaultyNetwork.Reply(HttpStatusCode.BadRequest, """{"code":3,"message":"not today"}""") : null;
        game.ExpectsErrors = true;

        game.Router.popUps.Open(game.Await(game.Calendar.RenderDailyRewardPopup())!).Forget("Opening the calendar");
        DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
        game.Click(calendar.button);
        game.RunUntil(() => !calendar.SceneObject.IsActive);

        game.CheckBooks();
        Assert.Contains(game.Events, sent => sent["event"] == "rewards_calendar_clicked");
        Assert.DoesNotContain(game.Events, sent => sent["event"].EndsWith("_granted", StringComparison.Ordinal));
        Assert.False(game.Calendar.IsRewardMonthly());
    }

    /// <summary>
    /// The album is still closed on the second island, so cards are replaced there. The month's final gift doesn't replace the present of
    /// its day.
    /// </summary>
    [Fact]
    public void ReplaceOnlyPresentsThatCantBeGiven()
    {
        using var other = new StartedServer(clock, setContent: new()
        {
            ["calendar/catalog"] = """
                {
                  "calendar": [
                    { "track": "consecutive_days", "bucket": "w1", "number": 1, "contains": ["ticket_pack_1"], "backup": "three_gems" },
                    { "track": "total_days_end_month", "bucket": "e1", "number": 1, "grants": { "GM": 40 }, "backup": "three_gems" }
                  ]
                }
                """,
            ["catalog"] = """{ "items": [{ "id": "three_gems", "class": "Reward", "name": "Gems", "grants": { "GM": 3 } }] }""",
        });
        var network = new FaultyNetwork();
        network.Answer = request => request.RequestUri!.AbsolutePath.EndsWith("/GetDailyRewards", StringComparison.Ordinal)
            ? FaultyNetwork.Reply(HttpStatusCode.OK, Json.Write(new Dictionary<string, string> { ["payload"] = """
                {
                  "vcMultipliers_id": "by_level", "consecutive_days": { "bucket": "w1", "counter": 1, "days_since_last_login": 1 },
                  "total_days": { "bucket": "m1", "counter": 1, "days_since_last_login": 1 },
                  "total_days_end_month": { "bucket": "e1", "reward_received": [{ "day": 1, "reward_type": 2 }] }
                }
                """ }))
            : null;
        SetLevel(other);
        using var game = new StartedGame(other);
        game.Config.WrapTransport = network.Wrap;
        game.Start();
        game.RunToBoard();
        long gems = game.Player.GetGems();
        game.Click(WaitFor<DailyRewardPopup>(game).button);
        CollectGifts(game);
        Assert.Equal(gems + 43, game.Player.GetGems());
        Books.Check(game, other, game.Player, game.Find<Router>());
    }

    /// <summary>The contents have a day without a present, and a calendar without a row or without a month.</summary>
    [Theory]
    [InlineData("""{ "track": "consecutive_days", "bucket": "w1", "number": 2, "grants": { "GM": 7 } }""", 0)]
    [InlineData("""{ "track": "total_days", "bucket": "m1", "number": 1, "grants": { "GM": 5 } }""", 5)]
    public void GiveOnlyWhatADayHas(string presents, int won)
    {
        using var other = new StartedServer(clock, setContent: new() { ["calendar/catalog"] = $$"""{ "calendar": [{{presents}}] }""" });
        SetLevel(other);
        using StartedGame game = Start(other);
        long gems = game.Player.GetGems();
        game.Click(WaitFor<DailyRewardPopup>(game).button);
        CollectGifts(game);
        Assert.Equal(gems + won, game.Player.GetGems());
        Books.Check(game, other, game.Player, game.Find<Router>());
    }

    [Fact]
    public void ShowAndReportACharacterOnce()
    {
        using var other = new StartedServer(clock, setContent: new()
        {
            ["calendar/catalog"] = """
                { "calendar": [{ "track": "consecutive_days", "bucket": "w1", "number": 1, "grants": { "GM": 7 }, "contains": ["pig"] }] }
                """,
        });
        SetLevel(other);
        using StartedGame game = Start(other);
        DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
        Assert.Equal(2, calendar.SceneObject.GetAllBelow<PrizePanelItem>().Count(prize => prize.SceneObject.IsActive));

        game.Click(calendar.button);
        game.RunUntil(() => game.Find<GameManager>().Models.Characters.ById("pig")!.isOwned);
        Assert.Equal("1", game.Events.Single(sent => sent["event"] == "rewards_calendar_weekly_granted")["reward_Character"]);
    }

    /// <summary>Unlocks the calendar, which opens with the second island.</summary>
    private void SetLevel() => SetLevel(server);

    private static void SetLevel(StartedServer server)
    {
        using StartedGame game = Start(server);
        server.Change(game.Find<GameManager>().Models.Player.GetPlayFabId(), player => player.Level = 2);
    }

    private StartedGame Start() => Start(server);

    private static StartedGame Start(StartedServer server)
    {
        var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        return game;
    }

    private static T WaitFor<T>(HeadlessGame game) where T : PopUp
    {
        game.RunUntil(() =>
        {
            // A new mission bar may show its introduction first.
            if (game.Host.Scenes.Find<GaePopup>() is { SceneObject.IsActiveInScene: true } introduction)
                introduction.Close();
            return game.Host.Scenes.Find<T>() != null;
        });
        game.Run(0.5f);
        return game.Find<T>();
    }

    /// <summary>Takes the gifts, and closes all other popups of the start.</summary>
    private static void CollectGifts(HeadlessGame game)
    {
        Popups popups = game.Find<Router>().popUps;
        for (int tries = 0; popups.HasEventsInStack(); tries++)
        {
            Assert.True(tries < 60, "Popups still open after sixty of them were closed.");
            game.Run(0.5f);
            if (game.Host.Scenes.Find<GiftPopup>() is { claim.SceneObject.IsActiveInScene: true } gift)
            {
                // The game reads its balances like this whenever it comes back to the foreground.
                game.Await(game.Find<GameManager>().Models.Player.LoadVirtualCurrencies());
                game.Click(gift.claim);
            }
            else if (popups.OpenPopups is [not (GiftPopup or DailyRewardPopup), ..])
                popups.OpenPopups[0].Close();
        }
    }
}
