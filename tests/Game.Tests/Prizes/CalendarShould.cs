using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Account;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Prizes;

public sealed class CalendarShould : IDisposable
{
    private readonly MovedTime clock = new();
    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;
    private readonly StartedServer server;

    public CalendarShould() => server = new StartedServer(clock);

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void GreetOnceADayAndKeepAllBooksEqual()
    {
        SetLevel();

        // Days since the visit before, and the day of the week that the calendar then shows.
        (int, int)[] visits = [(0, 1), (1, 2), (1, 3), (3, 1), (1, 2), (1, 3), (1, 4), (1, 5), (1, 6), (1, 7)];
        foreach ((int daysAway, int dayInRow) in visits)
        {
            clock.Advance(TimeSpan.FromDays(daysAway));
            using StartedGame game = Start();
            Task greeting = Greet(game);
            DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
            Assert.Equal(dayInRow, calendar.dailyWeekly.tabs.FindIndex(day => day.IsLocked) + 1);

            // Two taps, one present.
            game.Click(calendar.button);
            game.Click(calendar.button);
            CollectGifts(game, greeting);
            Books.Check(game, server, game.Find<GameManager>().Models.Player, game.Find<Router>());

            greeting = Greet(game);
            game.RunFrame();
            Assert.True(greeting.IsCompletedSuccessfully);
        }
    }

    [Fact]
    public void PayThePresentOnTheScreenWhenMidnightPasses()
    {
        SetLevel();
        using StartedGame game = Start();
        Player player = game.Find<GameManager>().Models.Player;
        long steps = player.GetSteps();

        Task greeting = Greet(game);
        DailyRewardPopup calendar = WaitFor<DailyRewardPopup>(game);
        clock.Advance(TimeSpan.FromDays(1));
        game.Click(calendar.button);
        game.Await(greeting);

        Assert.Equal(steps + 20, player.GetSteps());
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

        Task greeting = Greet(game, game.Router, game.Calendar);
        game.Click(WaitFor<DailyRewardPopup>(game).button);
        game.Await(greeting);

        game.CheckBooks();
        Assert.DoesNotContain(game.Events, sent => sent["event"].EndsWith("_granted", StringComparison.Ordinal));
    }

    /// <summary>The calendar begins with the second island.</summary>
    private void SetLevel()
    {
        using StartedGame game = Start();
        server.Change(game.Find<GameManager>().Models.Player.GetPlayFabId(), player => player.Level = 2);
    }

    private StartedGame Start()
    {
        var game = new StartedGame(server, folder);
        game.Start();
        game.RunToBoard();
        game.Run(1f);
        return game;
    }

    private static Task Greet(StartedGame game) =>
        Greet(game, game.Find<Router>(), game.Find<GameManager>().Managers!.DailyRewards);

    private static Task Greet(HeadlessGame game, Router router, DailyRewardManger calendar)
    {
        router.popUps.predicateManager = new CalendarPredicates(calendar);
        router.popUps.events = [new PopupEvent(EventType.AppLoad, 0f, nameof(DailyRewardPopupPredicate), nameof(DailyGiftPopupPredicate))];
        game.RunFrame();
        return router.popUps.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
    }

    private static T WaitFor<T>(HeadlessGame game) where T : PopUp
    {
        game.RunUntil(() => game.Host.Scenes.Find<T>() != null);
        game.Run(0.5f);
        return game.Find<T>();
    }

    /// <summary>Takes whatever else is shown until the greeting is over.</summary>
    private static void CollectGifts(HeadlessGame game, Task greeting)
    {
        while (!greeting.IsCompleted)
        {
            game.RunUntil(() => greeting.IsCompleted || game.Host.Scenes.Find<GiftPopup>() is { claim.SceneObject.IsActiveInScene: true });
            if (game.Host.Scenes.Find<GiftPopup>() is not { } gift)
                continue;

            game.Run(0.5f);
            game.Click(gift.claim);
            game.RunUntil(() => !gift.SceneObject.IsActive);
        }
    }

    private sealed class CalendarPredicates(DailyRewardManger calendar) : PredicateManager
    {
        public override IReadOnlyList<Type> GetAvailableTypes() => [typeof(DailyRewardPopupPredicate), typeof(DailyGiftPopupPredicate)];

        public override PredicateRender GetPredicate(string type) =>
            type == nameof(DailyRewardPopupPredicate) ? new DailyRewardPopupPredicate(calendar) : new DailyGiftPopupPredicate(calendar);
    }
}
