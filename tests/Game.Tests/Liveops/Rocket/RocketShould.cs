using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>Rockets begin on the season's third Saturday and last three days. Players of level 8 are always invited.</summary>
public sealed class RocketShould
{
    private const string SATURDAY = "2026-01-24T19:00:00Z", LAST_MINUTES = "2026-01-27T10:57:00Z";

    /// <summary>The player clicks from the popup through a flight that is left in time and one that isn't, and back to the board.</summary>
    [Fact]
    public void PayThePrizesThatWereTakenInTime()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["rocket/event"] = """{ "config": { "max_prizes": { "CN": 60, "GM": 40 } } }""",
        });
        RocketCanvas canvas = Enter(game);
        RocketManager rockets = Find(game);
        (long coins, long gems) = (game.Player.GetCoins(), game.Player.GetCurrency("GM"));
        Assert.Equal(5, canvas.rocketsCounter.Value);

        // Reports from the board contain the bet, too.
        Assert.All(game.Events.Where(sent => sent["table"] == "rocket"), sent => Assert.Equal("1", sent["rocket_bet"]));

        game.Click(canvas.launch);
        game.RunUntil(() => canvas.cashoutPlace.SceneObject.IsActive, 20f);
        Assert.False(canvas.controls.IsInteractable);
        game.PressBack();
        game.Run(0.3f);
        game.Click(canvas.cashout);
        game.Run(2f);
        if (HeadlessGame.CanClick(canvas.skip))
            game.Click(canvas.skip);
        Finish(game, canvas);
        Assert.Equal(4, game.Player.GetRocketCurrency());
        Assert.Equal(3, rockets.Event!.GaeBase.Total);

        // The basket tells what was won.
        game.Click(canvas.basket.SceneObject.GetAllBelow<Button>().Single());
        game.RunUntil(() => canvas.basket.SceneObject.GetAllBelow<PrizePanel>().Any(prizes => prizes.IsShowingPrizes));

        game.Click(canvas.launch);
        Finish(game, canvas);
        Assert.Equal((3L, 4), (game.Player.GetRocketCurrency(), rockets.Event.GaeBase.Total));

        // The altitude that the rocket could have reached is reported only at its end.
        Assert.Equal([false, false, true], Array.ConvertAll(
            ["rocket_minigame_started", "cashout_clicked", "rocket_minigame_end"],
            name => game.Events.First(sent => sent["event"] == name).ContainsKey("height_explode")));
        Assert.Equal(
            ["cashout_clicked", "confirm_result_clicked", "rocket_minigame_end"],
            game.Events.Where(sent => sent.ContainsKey("mini_game_reward_cn")).Select(sent => sent["event"]).Distinct().Order());

        GoHome(game);
        Assert.True(game.Player.GetCoins() > coins && game.Player.GetCurrency("GM") > gems);
        game.Build();

        // The rules come once.
        game.AnswerNews();
        game.Click(game.Router.Find<Sticker>("rocketBadge")!);
        game.GoOn(() => game.Host.Scenes.Find<RocketCanvas>() is { controls.IsInteractable: true }, popup => (popup as GaePopup)?.play);
        game.Run(2f);
        Assert.Empty(game.Find<RocketCanvas>().popUps.OpenPopups);
    }

    [Fact]
    public void TellHowMuchTheBetHasAdded()
    {
        using PlayedBoard game = Open();
        RocketCanvas canvas = Enter(game);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["RO"] = 50);
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Click(canvas.betButton);
        game.Run(3f);
        game.Click(canvas.launch);
        game.RunUntil(() => canvas.cashoutPlace.SceneObject.IsActive, 20f);
        game.Run(0.3f);
        game.Click(canvas.cashout);
        game.RunUntil(() => HeadlessGame.CanClick(canvas.reset), 60f);
        Assert.True(canvas.betPlace.SceneObject.IsActiveInScene);
        Assert.StartsWith("Taken at", canvas.height.Text, StringComparison.Ordinal);
        Finish(game, canvas);
        GoHome(game);
    }

    [Fact]
    public void ReportTheMilestonesAndTheEndOfItsBar()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["rocket/event"] = """
                { "GaeBase": { "rewards": [{ "id": "rocket_no_cashout", "value": 4 }], "missions": [
                  { "goal": 6, "prize_bundle": { "virtual_currencies": { "ST": 1 } },
                    "milestones": [{ "goal": 3, "prize_bundle": { "virtual_currencies": { "ST": 2 } } }] }] } }
                """,
        });
        RocketCanvas canvas = Enter(game);
        for (int flight = 0; flight < 2; flight++)
            Burst(game, canvas);

        Assert.Equal(
            [("milestone_collected", "3", """{"st":2}"""), ("bar_filled", "6", """{"st":1}""")],
            game.Events.Where(sent => sent["event"] is "milestone_collected" or "bar_filled")
                .Select(sent => (sent["event"], sent["current_requirement"], sent["milestone_reward"])));
        GoHome(game);
    }

    /// <summary>Each flight brings four points. The last mission is the end, or begins again.</summary>
    [Theory]
    [InlineData(false, 12)]
    [InlineData(true, 16)]
    public void GoOnWithTheNextMissionOfItsBar(bool isRepeated, int total)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["rocket/event"] = $$"""
                { "GaeBase": { "loopLastMission": {{(isRepeated ? "true" : "false")}},
                  "rewards": [{ "id": "rocket_no_cashout", "value": 4 }], "missions": [
                  { "goal": 3, "prize_bundle": { "virtual_currencies": { "GM": 1 } } },
                  { "goal": 6, "prize_bundle": { "virtual_currencies": { "GM": 3 } },
                    "milestones": [{ "goal": 2, "prize_bundle": { "virtual_currencies": { "GM": 2 } } }] }] } }
                """,
        });
        RocketCanvas canvas = Enter(game);
        for (int flight = 0; flight < 4; flight++)
            Burst(game, canvas);

        Assert.Equal(total, Find(game).Event!.GaeBase.Total);
        Assert.Equal(isRepeated ? 1 : 6, Find(game).Event!.GaeBase.Score);
        Assert.Equal(
            isRepeated ? ["3", "2", "6", "6"] : (string[])["3", "2", "6"],
            game.Events.Where(sent => sent["event"] is "milestone_collected" or "bar_filled").Select(sent => sent["current_requirement"]));
        GoHome(game);
    }

    /// <summary>If the game is closed during a flight, the server pays the least that every rocket brings.</summary>
    [Fact]
    public void PayForAFlightThatWasCutOff()
    {
        using PlayedBoard game = Open();
        RocketCanvas canvas = Enter(game);
        game.Click(canvas.launch);
        game.Run(2.5f);
        long coins = game.ServerBank["CN"];
        game.ComeBackAt("2026-01-24T22:00:00Z");
        game.AnswerNews();
        game.Run(1f);
        Assert.True(game.Player.GetCoins() > coins);
        Assert.Equal(3, Find(game).Event!.GaeBase.Total);
        game.AssertEqualBooks();
    }

    /// <summary>Without an answer the flight may have counted or not. The player goes on, and both sides have the same balances in the end.</summary>
    [Fact]
    public void StayOnThePadWithoutAnAnswer()
    {
        using PlayedBoard game = Open();
        RocketCanvas canvas = Enter(game);
        string id = game.Player.GetPlayFabId();
        game.Server.Change(id, player => player.Balances["RO"] = 0);
        game.Click(canvas.launch);
        game.RunUntil(() => canvas.popUps.OpenPopups.Any(popup => popup.id == "rocketFailedPopup"), 90f);
        game.RunUntil(() => canvas.controls.IsInteractable);
        Assert.Equal(0, canvas.rocketsCounter.Value);

        game.Server.Change(id, player =>
        {
            player.Balances["RO"] = 3;
            player.Write(Rockets.FLIGHT, new Rockets.Flight(Bet: 1, LastSecond: 9));
        });
        game.Await(game.Player.LoadVirtualCurrencies());
        game.Click(canvas.launch);
        Finish(game, canvas);
        GoHome(game);
        Assert.Equal(3 + 1, Find(game).Event!.GaeBase.Total);
    }

    /// <summary>Any picture can be the ground, and a rocket that the game doesn't have is no reason to leave the event out.</summary>
    [Fact]
    public void FlyFromTheGroundThatContentHasChosen()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["rocket/event"] = """{ "config": { "rocket_ground_image_address": "cake", "rocket_gameObject_address": "Rockets/Bottle" } }""",
        });
        RocketCanvas canvas = Enter(game);
        Assert.Contains(canvas.stage.SceneObject.GetAllBelow<MeshView>(), mesh => mesh.Material.Texture == game.Host.Assets.GetPicture("cake"));
    }

    /// <summary>The event ends while the player is there, and other popups are still waiting.</summary>
    [Fact]
    public void HoldBackOtherPopupsUntilThePlayerLeaves()
    {
        using PlayedBoard game = Open(LAST_MINUTES, typeof(Latecomer));
        RocketCanvas canvas = Enter(game);
        game.FramesPerSecond = 10;
        game.Run(240f);
        game.FramesPerSecond = 60;
        Assert.Empty(game.Router.popUps.OpenPopups);

        game.Click(Assert.Single(canvas.popUps.OpenPopups).actionButton!);
        game.Run(0.5f);
        game.Click(canvas.launch);
        Finish(game, canvas);
        game.PressBack();
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(canvas.popUps.OpenPopups[0].actionButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "liteModeEntryPopup" }]);
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.Null(Find(game).Event);
        Assert.False(game.Router.Find<Sticker>("rocketBadge")!.SceneObject.IsActive);
    }

    /// <summary>Game and server calculate each second's prize alike, whenever the rocket is left.</summary>
    [Fact]
    public void KeepEqualBooksOverThousandsOfFlights()
    {
        using PlayedBoard game = Open();
        game.CloseNews();
        string id = game.Player.GetPlayFabId();
        int flights = Length.Of(brief: 60, full: 10_000);
        game.Server.Change(id, player => player.Balances["RO"] = 5 * flights);
        game.FramesPerSecond = 2;
        Tolvik.Rocket rocket = Find(game).Event!;
        Tolvik.RocketMiniGame match = game.Await(rocket.CreateRocketMiniGame(game.Models.Catalog, game.Player.GetLevel()));
        long coins = game.ServerBank["CN"];
        int[] habits = [3, 5, 8, 13];
        int[] bets = [1, 2, 5];
        for (int i = 0; i < flights; i++)
        {
            game.Await(match.LaunchRocket(bets[i % bets.Length]));
            while (match.IsFlying && !match.IsCashout)
            {
                game.Run(0.5f);
                if (match.Tick() && match.SecondsFromLaunch >= habits[i % habits.Length])
                    match.Cashout();
            }

            rocket.GaeBase.GrantTotalScore(match.Points);
            rocket.GaeBase.StayFull();
            game.Await(match.TellEnd());
        }

        // The mission bar has paid prizes of its own, besides those of the flights.
        long bar = game.Server.Look(id, player => player.Balances["CN"]) - coins - match.TotalCashoutsPrizes["CN"];
        Assert.InRange(bar, 0, 8000 * 270);
        Assert.Equal(rocket.GaeBase.Total, game.Server.Look(id, player => game.Server.Get<Rockets>().PointsOf(player)));
    }

    private static PlayedBoard Open(string at = SATURDAY, params Type[] features) => new(player => player.Level = 8, at: at, addFeatures: features);

    private static RocketCanvas Enter(PlayedBoard game)
    {
        game.CloseNews(until: "rocketPopup");
        game.Run(0.5f);
        game.Click(Assert.IsType<GaePopup>(game.Router.popUps.OpenPopups[0]).play);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Vezid_Azozo_Scene");
        RocketCanvas canvas = game.Find<RocketCanvas>();
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ id: "rocketInfoPopup", SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Click(canvas.popUps.OpenPopups[0].actionButton!);
        game.Run(0.5f);
        return canvas;
    }

    /// <summary>Lets a rocket burst, and takes what the bar pays for it.</summary>
    private static void Burst(PlayedBoard game, RocketCanvas canvas)
    {
        game.Click(canvas.launch);
        game.RunUntil(() => HeadlessGame.CanClick(canvas.reset), 60f);
        game.Run(0.3f);
        game.Click(canvas.reset);
        game.GoOn(() => canvas.controls.IsInteractable, popup => (popup as RewardClaimPopup)?.claim);
    }

    private static void Finish(PlayedBoard game, RocketCanvas canvas)
    {
        game.RunUntil(() => HeadlessGame.CanClick(canvas.reset), 60f);
        game.Run(0.3f);
        game.Click(canvas.reset);
        game.RunUntil(() => canvas.controls.IsInteractable);
    }

    private static void GoHome(PlayedBoard game)
    {
        game.PressBack();
        game.RunUntil(() => !Find(game).IsInScene);
        game.AnswerNews();
        game.Run(1f);
        game.AssertEqualBooks();
    }

    private static RocketManager Find(PlayedBoard game) => game.Managers.Features.Get<RocketManager>();

    [Follows(EventType.AppLoad)]
    public sealed class Latecomer(Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(1);

        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync("liteModeEntryPopup");
    }
}
