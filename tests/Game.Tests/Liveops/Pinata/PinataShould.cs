using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

public sealed class PinataShould
{
    private const string SATURDAY = "2026-01-10T19:00:00Z";

    /// <summary>
    /// The player clicks from the popup on the event's first day over two donkeys until no bats are left, and back to the board.
    /// </summary>
    [Fact]
    public void BePlayedWithBatsFromTheBoard()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        PinataCanvas canvas = EnterScene(game);

        PinataManager pinata = game.Managers.Features.Get<PinataEvent>();
        long steps = game.Player.GetSteps();
        for (int i = 0; i < 4; i++)
            game.Click(canvas.hit);
        Assert.Equal((4, 1L), (pinata.Event!.LastScore, game.Player.GetCurrency("PI")));

        // The last hit breaks the donkey, and no bats are left for the next one.
        game.Click(canvas.hit);
        Answer(game, canvas, "outOfBatsPopup");
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        Assert.Equal(0, game.Router.Find<Sticker>("PinataBadge")!.Counter!.Value);
        IReadOnlyDictionary<string, string> report = game.Events.First(sent => sent["event"] == "pinata_login_status");
        Assert.Equal(
            Texts.HashString(game.Player.GetPlayFabId() + report["pinata_start_date"] + report["pinata_end_date"]), report["pinata_user_event_id"]);
        Assert.All(game.Events.Where(sent => sent["table"] == "pinata"), sent => Assert.Equal("1", sent["current_bet"]));
        report = game.Events.Single(sent => sent["event"] == "pinata_completed");
        Assert.Equal(
            ("0", "0", "5"), (report["current_pinata"], report["current_bar_point_status"], report["current_bar_goal_point_status"]));
        game.CloseNews();
        game.RunUntil(() => !game.Router.popUps.HasEventsInStack());
        game.Run(3f);
        Assert.True(game.Player.GetSteps() >= steps + 5);
        Assert.Equal((1, 0), (pinata.Event!.CurrentMission, pinata.Event.LastScore));
        game.AssertEqualBooks();
        game.Build();
    }

    [Theory]
    [InlineData("Pinata", SATURDAY, "pinata_bat_collectable", "PI", 5)]
    [InlineData("HiddenChest", "2026-02-07T19:00:00Z", "hidden_chest_axe_collectable", "PC", 40)]
    public void AddToolsFromPillarsToTheBadge(string liveopsId, string at, string treasure, string currency, int start)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: at, content: new()
        {
            ["outcomes"] = $$"""{ "first": ["{{treasure}}"] }""",
            ["pinata/catalog"] = $$"""
                { "collectables": [{ "id": "{{treasure}}", "name": "{{liveopsId}}", "grants": { "{{currency}}": 2 } }] }
                """,
        });
        game.CloseNews();
        Sticker badge = game.Router.Find<Sticker>(liveopsId + "Badge")!;
        Assert.Equal(start, badge.Counter!.Value);

        game.Build();
        game.Run(2f);
        Assert.Equal(start + 2, badge.Counter.Value);
        Assert.Contains(Assert.Single(game.Managers.Slots.OpenFx), game.Host.Scenes.FindAll<Slot>()[0].fxs.Keys);
        game.AssertEqualBooks();
    }

    /// <summary>Content may fill the event's treasure with something else.</summary>
    [Fact]
    public void ReportNoBatsWhereATreasureHoldsNone()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["outcomes"] = """{ "first": ["pinata_bat_collectable"] }""",
            ["pinata/catalog"] = """{ "collectables": [{ "id": "pinata_bat_collectable", "name": "Pinata", "grants": { "GM": 2 } }] }""",
        });
        game.CloseNews();
        long gems = game.Player.GetGems();
        game.Build();
        game.Run(2f);
        Assert.Equal(gems + 2, game.Player.GetGems());
        Assert.DoesNotContain(game.Events, sent => sent["event"] == "bat_collected");
        game.AssertEqualBooks();
    }

    /// <summary>The report is also sent for players whose badge still has a padlock.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(8)]
    public void ReportOnceThatThePlayerHasJoined(int level)
    {
        using var game = new PlayedBoard(player => player.Level = level, at: SATURDAY);
        Assert.Single(game.Events, sent => sent["event"] == "pinata joined");
    }

    /// <summary>The event's popup comes in a chain with others, and the event may end while the player is there.</summary>
    [Fact]
    public void HoldBackOtherPopupsUntilThePlayerLeaves()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-13T10:57:00Z", addFeatures: [typeof(Latecomer)]);
        PinataCanvas canvas = EnterScene(game);
        game.FramesPerSecond = 10;
        game.Run(240f);
        game.FramesPerSecond = 60;
        Assert.Empty(game.Router.popUps.OpenPopups);

        Answer(game, canvas, "eventEndedPopup");
        game.Run(0.5f);
        for (int i = 0; i < 5; i++)
            game.Click(canvas.hit);
        Answer(game, canvas, "eventEndedPopup");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "liteModeEntryPopup" }]);
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.Null(game.Managers.Features.Get<PinataEvent>().Event);
        Assert.False(game.Router.Find<Sticker>("PinataBadge")!.SceneObject.IsActive);
    }

    /// <summary>A half-broken piñata keeps its damage, and the player keeps the remaining bats.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GoOnFromWhereThePlayerLeft(bool isByMinimising)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        PinataCanvas canvas = EnterScene(game);
        game.Click(canvas.hit);
        game.Click(canvas.hit);
        if (isByMinimising)
            game.Leave(20f);
        else
            game.Click(canvas.back);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();

        game.ComeBackAt("2026-01-11T09:00:00Z");
        game.AnswerNews();
        Assert.Equal((2, 3L), (game.Managers.Features.Get<PinataEvent>().Event!.LastScore, game.Player.GetCurrency("PI")));
    }

    /// <summary>The board takes no presses until the server has counted the hits, so the player has to see why.</summary>
    [Fact]
    public void ShowThatTheGameWaitsForTheServer()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, hasCable: true);
        game.MeetsSilence = game.ExpectsErrors = true;
        PinataCanvas canvas = EnterScene(game);
        game.Click(canvas.hit);
        game.Cable!.LosesAnswers = true;
        game.Click(canvas.back);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "loading", SceneObject.IsActiveInScene: true }], 5f);

        game.Cable.LosesAnswers = false;
        game.Cable.Cut();
        game.RunUntil(() => game.Router.popUps.OpenPopups is not [{ id: "loading" }], 60f);
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
    }

    /// <summary>The game is paused while the clouds close, and while they open again.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.8f)]
    [InlineData(1.2f)]
    public void BringThePlayerHomeAfterAPauseDuringTheTransition(float seconds)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY);
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(((GaePopup)game.Router.popUps.OpenPopups[0]).play);
        game.Run(seconds);
        game.Leave(20f);
        game.Run(10f);
        if (game.Host.Scenes.Find<PinataCanvas>() is { } canvas)
        {
            Answer(game, canvas, "pinataIntroPopup");
            game.RunUntil(() => !canvas.hit.IsLocked);
            game.Click(canvas.back);
        }

        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
        game.Build();
    }

    [Fact]
    public void BeginAnewInTheNextPhase()
    {
        using PlayedBoard game = OpenEverything(hasNextPhase: true);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "pinataEntryPopup", SceneObject.IsActiveInScene: true }]);
        Tolvik.Pinata next = game.Managers.Features.Get<PinataEvent>().Event!;
        Assert.Equal((2, 0, 4, 4L), (next.ChainIndex, next.Total, next.LastGoal, game.Player.GetCurrency("PI")));
        Assert.Equal(57, game.Player.GetCurrency("GM"));
        game.AssertEqualBooks();
    }

    /// <summary>The next phase is fetched before the offers that come between the two.</summary>
    [Fact]
    public void KeepTheBatsThatWereBoughtBeforeTheNextPhase()
    {
        using PlayedBoard game = OpenEverything(hasNextPhase: true, store: """
            [{ "id": "bats", "type": "pack", "event": "Pinata", "price": { "GM": 1 },
               "prize_bundle": { "virtual_currencies": { "PI": 6 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } },
               "triggers": [{ "id": "EventPhaseCompleted", "liveopsId": "Pinata", "chainIndex": 1, "priority": 1 }] }]
            """);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { iapItemId: "bats", SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Pay(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "pinataEntryPopup", SceneObject.IsActiveInScene: true }]);
        Assert.Equal(10, game.Player.GetCurrency("PI"));
        game.AssertEqualBooks();
    }

    [Fact]
    public void GoOnWhenTheNextPhaseCouldNotBeFetchedAtFirst()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = OpenEverything(
            hasNextPhase: true, network: network, beforeTheEnd: () => network.RefusedPath = "/v2/rpc/FetchAndActivateLiveopsEvents");
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        PinataManager pinata = game.Managers.Features.Get<PinataEvent>();
        Assert.Null(pinata.Event);

        network.RefusedPath = null;
        game.RunUntil(() => pinata.Event != null, 90f);
        Assert.Equal((2, true), (pinata.Event!.ChainIndex, pinata.IsAvailable()));
        game.AssertEqualBooks();
    }

    /// <summary>Each scene has a closing popup and an effect on pillars of its own. The effect ends with the event.</summary>
    [Theory]
    [InlineData("Minigame-Pinata", "pinataCompletePopup", "Confetti", "All donkeys")]
    [InlineData("Minigame-HiddenChest", "hiddenChestCompletePopup", "Bubbles", "All chests")]
    [InlineData("Minigame-JackInTheBox", "jackInTheBoxCompletePopup", "Stars", "Jack is out")]
    public void CountNoBatsAfterTheLastPhase(string scene, string closing, string pillarFx, string words)
    {
        using PlayedBoard game = OpenEverything(hasNextPhase: false, scene, closing, pillarFx);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        Assert.Empty(game.Managers.Slots.OpenFx);
        game.CloseNews();
        Sticker badge = game.Router.Find<Sticker>("PinataBadge")!;
        Assert.Equal((true, false), (badge.SceneObject.IsActive, badge.Counter!.SceneObject.IsActive));
        game.Run(2f);
        game.Click(badge);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }]);
        Assert.Contains(game.Router.popUps.OpenPopups[0].SceneObject.GetAllBelow<Label>(), label =>
            label.Text.StartsWith(words, StringComparison.Ordinal));
    }

    /// <summary>The first piñata takes 24 hits. With a higher bet, eight taps are enough.</summary>
    [Fact]
    public void ShowAllPinatasAndCountHitsByTheBet()
    {
        string missions = string.Join(", ", Enumerable.Range(1, 12).Select(i =>
            $$"""{ "goal": {{(i == 1 ? 24 : 1)}}, "prize_bundle": { "virtual_currencies": { "GM": {{i}}, "ST": 1 } } }"""));
        using var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, content: new()
        {
            ["pinata/donkey"] = $$"""{ "start": 25, "config": { "missions": [{{missions}}] } }""",
        });
        PinataCanvas canvas = EnterScene(game);
        Assert.Equal("1/12", canvas.map.number.Text);

        canvas.map.infiniteScroll.ScrollTo(11);
        game.Run(0.2f);
        var last = (PinataMapItem)canvas.map.infiniteScroll.FindRow(11)!;
        game.Click(last.touch);
        game.Run(0.2f);
        Assert.True(last.crown.SceneObject.IsActive);
        Assert.Equal(2, canvas.map.content.SceneObject.GetAllBelow<PrizeCard>().Count(card => card.SceneObject.IsActiveInScene));

        for (int i = 0; i < 8; i++)
        {
            game.Click(canvas.hit);
            game.Run(0.4f);
        }

        game.RunUntil(() => canvas.map.number.Text == "2/12");
        Assert.Equal(1, game.Player.GetCurrency("PI"));
        game.RunUntil(() => !canvas.hit.IsLocked);
        game.Click(canvas.back);
        game.RunUntil(() => game.Host.Scenes.Active.Name == "Game");
        game.CloseNews();
        game.Run(3f);
        game.AssertEqualBooks();
    }

    /// <summary>Enters the event's scene by its first popup, and runs until the player can hit.</summary>
    private static PinataCanvas EnterScene(PlayedBoard game)
    {
        game.CloseNews(until: "pinataEntryPopup");
        game.Run(0.5f);
        game.Click(Assert.IsType<GaePopup>(game.Router.popUps.OpenPopups[0]).play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        game.RunUntil(() => !canvas.hit.IsLocked);
        return canvas;
    }

    private static PlayedBoard OpenEverything(
        bool hasNextPhase, string scene = "Minigame-Pinata", string closing = "pinataCompletePopup", string pillarFx = "Confetti",
        string store = "[]", FaultyNetwork? network = null, Action? beforeTheEnd = null)
    {
        const string NEXT_PHASE = """[{ "goal": 4, "prize_bundle": { "virtual_currencies": { "GM": 1 } } }]""";
        string terms = $$"""
            {
              "start": 9, "more_phases": [{{(hasNextPhase ? NEXT_PHASE : "")}}],
              "config": {
                "scene_id": "{{scene}}",
                "missions": [
                  { "goal": 2, "prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                  { "goal": 3, "prize_bundle": { "virtual_currencies": { "GM": 7 } } }
                ]
              }
            }
            """;
        var game = new PlayedBoard(player => player.Level = 8, at: SATURDAY, wrapTransport: network == null ? null : network.Wrap, content: new()
        {
            ["pinata/donkey"] = terms,
            ["store"] = store,
        });
        game.ExpectsErrors = network != null;
        game.CloseNews(until: "pinataEntryPopup");
        Assert.Equal(pillarFx, Assert.Single(game.Managers.Slots.OpenFx));
        game.Run(0.5f);
        game.Click(((GaePopup)game.Router.popUps.OpenPopups[0]).play);
        PinataCanvas canvas = WaitForScene(game);
        Answer(game, canvas, "pinataIntroPopup");
        for (int hits = 0; hits < 5; hits++)
        {
            game.RunUntil(() => !canvas.hit.IsLocked);
            game.Click(canvas.hit);
        }

        beforeTheEnd?.Invoke();
        Answer(game, canvas, closing);
        return game;
    }

    private static PinataCanvas WaitForScene(PlayedBoard game)
    {
        game.RunUntil(() => game.Host.Scenes.Active.Name.StartsWith("Minigame", StringComparison.Ordinal));
        return game.Find<PinataCanvas>();
    }

    private static void Answer(PlayedBoard game, PinataCanvas canvas, string id)
    {
        game.RunUntil(() => canvas.popUps.OpenPopups is [{ SceneObject.IsActiveInScene: true }]);
        PopUp popup = canvas.popUps.OpenPopups[0];
        Assert.Equal(id, popup.id);
        game.Run(0.5f);
        game.Click(popup.actionButton!);
    }

    [Follows(EventType.AppLoad)]
    public sealed class Latecomer(Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(1);

        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync("liteModeEntryPopup");
    }
}
