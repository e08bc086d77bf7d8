using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>The trail up the river begins on the season's first Tuesday. Players of level 8 are always invited.</summary>
public sealed class TrailShould
{
    private const string LAST_MINUTES = "2026-01-10T10:57:00Z";

    [Fact]
    public void LeadUpTheRiverAndBackWithThePrizes()
    {
        using PlayedBoard game = Open();
        TrailCanvas canvas = Enter(game);
        TrailEventsManager trail = Find(game);
        Assert.Equal("3 3 3", $"{game.ServerBank["TS"]} {game.Player.GetCurrency("TS")} {canvas.wheel.tokensCounter.Value}");

        Spin(game, canvas);
        Assert.Equal(Look(game).Location, canvas.gamePlay.CurrentLocation);
        Assert.NotEqual(0, canvas.gamePlay.CurrentLocation);

        game.PressBack();
        game.GoOn(() => !trail.InTrailScene);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The press on the close button isn't lost: after the turn auto-play ends, no offer opens, and the player goes home.
    /// </summary>
    [Fact]
    public void BringThePlayerHomeAfterTheTurnInWhichCloseIsPressed()
    {
        using PlayedBoard game = Open();
        TrailCanvas canvas = Enter(game);
        TrailEventsManager trail = Find(game);
        game.Click(canvas.wheel.spinButton);
        game.Run(0.5f);
        game.Click(canvas.backButton);
        Assert.False(canvas.backButton.IsInteractable);
        Assert.True(trail.InTrailScene);

        game.GoOn(() => !trail.InTrailScene);
        Assert.NotEqual(0, Look(game).Location);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>The report is also sent for players who can't enter the event yet.</summary>
    [Theory]
    [InlineData(7)]
    [InlineData(8)]
    public void ReportOnceHowFarThePlayerIs(int level)
    {
        using var game = new PlayedBoard(player => player.Level = level, at: "2026-01-07T19:00:00Z");
        game.AnswerNews();
        Assert.Equal("1", game.Events.Single(sent => sent["event"] == "trail_login_status")["current_milestone"]);
    }

    [Fact]
    public void TurnAWheelOfAsManySlicesAsTheServerHas()
    {
        using PlayedBoard game = Open("""{ "config": { "game_config": { "wheel_slice_results": [1, 2, 3, 4, 5, 6, 7, 8] } } }""");
        TrailCanvas canvas = Enter(game);
        Assert.Equal(8, canvas.wheel.wheel.wheel.Slices.Count);
        GiveSpins(game, 10);
        for (int i = 0; i < 4; i++)
            Spin(game, canvas);
        Assert.Equal(Look(game).Location, canvas.gamePlay.CurrentLocation);

        // Numbers on a picture can't be read, so only the largest prize has a picture, with the number beside it.
        Assert.Single(canvas.wheel.wheel.wheel.Slices, slice => slice.picture.SceneObject.IsActive);
    }

    /// <summary>Tiles have any number of stones, and come in any order. The player must always stand on the stone of their place.</summary>
    [Fact]
    public void KeepThePlayerOnTheStonesWhateverTheTiles()
    {
        using PlayedBoard game = Open("""{ "rivers": [{ "tile_addressables": ["Trail/NightStraight", "Trail/RiverLeft", "Trail/RiverLeft"] }] }""");
        TrailCanvas canvas = Enter(game);
        GiveSpins(game, 150);
        game.Click(canvas.wheel.betButton);
        for (int i = 0; i < 12 && canvas.Exists(); i++)
        {
            Vector3 player = canvas.gamePlay.player.Transform.Position,
                stone = canvas.gamePlay.tileHolder.Reach(canvas.gamePlay.CurrentLocation).Transform.Position;
            Assert.Equal(0f, Vector2.Distance(new(player.X, player.Z), new(stone.X, stone.Z)), 0.01f);
            Spin(game, canvas);
        }
    }

    /// <summary>The gift's content is shown at once, and the gift isn't unwrapped again on the board.</summary>
    [Fact]
    public void OpenAGiftOnTheWay()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-07T19:00:00Z", content: new()
        {
            ["trail/catalog"] = """{ "items": [{ "id": "trail_gift", "class": "Reward", "name": "Wrapped", "contains": ["gift_1"] }] }""",
            ["trail/event"] = """
                { "phases": [{
                    "1": { "type": "milestone", "prize_bundle": { "bundle_id": "trail_gift", "virtual_currencies": {} } },
                    "120": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } }
                }] }
                """,
        });
        TrailCanvas canvas = Enter(game);
        game.Click(canvas.wheel.spinButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [GiftPopup { SceneObject.IsActiveInScene: true, prizepanel.IsShowingPrizes: true }]);
        game.GoOn(() => canvas.controls.IsInteractable);
        game.PressBack();
        game.RunUntil(() => !Find(game).InTrailScene);
        game.Run(1f);
        Assert.DoesNotContain(game.Router.popUps.OpenPopups, popup => popup is GiftPopup);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// The bet multiplies currencies on the path, but not items. Each phase can have a path of its own. If a prize includes the currency of
    /// an event that doesn't run, the rest of the prize is still paid.
    /// </summary>
    [Theory]
    [InlineData("bag", "", "GM", "Gift")]
    [InlineData("trail_gift", "", "Gift")]
    [InlineData("pack_1", "", "PackTicket")]
    [InlineData("", "\"DS\": 2, \"GM\": 3", "GM")]
    [InlineData("", "\"TS\": 2, \"GM\": 3", "GM", "TS")]
    public void PayEveryKindOfPrizeOnThePath(string item, string amounts, params string[] shown)
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-07T19:00:00Z", content: new()
        {
            ["trail/catalog"] = """
                { "items": [
                    { "id": "trail_gift", "class": "Reward", "name": "Wrapped", "contains": ["gift_1"] },
                    { "id": "bag", "class": "Reward", "name": "A bag", "grants": { "GM": 3 }, "contains": ["gift_1"] }
                ] }
                """,
            ["trail/event"] = $$"""
                { "phases": [{ "40": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } } }],
                  "rivers": [{
                    "trail_length": 41, "pattern_length": 1, "wheel_slice_results": [2],
                    "path_pattern": { "0": { "type": "bundle", "prize_bundle": { "bundle_id": "{{item}}", "virtual_currencies": { {{amounts}} } } } }
                  }] }
                """,
        });
        TrailCanvas canvas = Enter(game);
        PrizePanel stone = game.Host.Scenes.FindAll<Sign>().SelectMany(sign => sign.SceneObject.GetAllBelow<PrizePanel>())
            .First(prizes => prizes.IsShowingPrizes);
        Assert.Equal(shown, stone.Items.Where(kind => kind.AllItems.Any(each => each.SceneObject.IsActive)).Select(kind => kind.id));
        GiveSpins(game, 20);
        game.Click(canvas.wheel.betButton);
        Spin(game, canvas);
        Assert.InRange(canvas.gamePlay.CurrentLocation, 4, 39);
        Assert.Equal(Look(game).Location, canvas.gamePlay.CurrentLocation);

        game.PressBack();
        game.GoOn(() => !Find(game).InTrailScene && !game.Router.popUps.HasEventsInStack());
        game.Run(3f);
        game.AssertEqualBooks();
    }

    [Fact]
    public void LeaveOutATileThatDoesntExist()
    {
        using PlayedBoard game = Open("""{ "rivers": [{ "tile_addressables": ["Trail/Nowhere", "Trail/RiverLeft"] }] }""", hasFaults: true);
        TrailCanvas canvas = Enter(game);
        Spin(game, canvas);
        Assert.Equal(Look(game).Location, canvas.gamePlay.CurrentLocation);
    }

    /// <summary>Each phase ends at the spring, and the next phase invites the player by itself.</summary>
    [Fact]
    public void GoOnThroughAllItsPhases()
    {
        using PlayedBoard game = Open();
        TrailEventsManager trail = Find(game);
        var lights = new HashSet<SkyLook>();
        for (int phase = 1; phase <= 3; phase++)
        {
            TrailCanvas canvas = Enter(game);
            Assert.True(lights.Add(canvas.gamePlay.tileHolder.Light), "Each phase should have a light of its own.");
            Assert.Equal((phase, 0), (trail.Event!.ChainIndex, canvas.gamePlay.CurrentLocation));
            GiveSpins(game, 150);
            game.Click(canvas.wheel.betButton);
            while (canvas.Exists())
                Spin(game, canvas);
        }

        game.GoOn(() => !game.Router.popUps.HasEventsInStack());
        game.Run(2f);
        game.AssertEqualBooks();
        Assert.Equal((3, 120), (Look(game).Phase, Look(game).Location));
        Assert.False(trail.IsAvailable());
        game.Build();
    }

    /// <summary>Offers come between two phases, when the server has already added the spins with which the next one begins.</summary>
    [Fact]
    public void AddWhatWasBoughtToTheSpinsOfTheNextPhase()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-07T19:00:00Z", content: new()
        {
            ["trail/event"] = """
                { "phases": [
                    { "120": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } } },
                    { "120": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } } }
                ], "config": { "game_config": { "wheel_slice_results": [120] } } }
                """,
            ["store"] = """
                [{ "id": "spins", "type": "pack", "event": "Trail", "price": { "GM": 1 },
                   "prize_bundle": { "virtual_currencies": { "TS": 6 } }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } },
                   "triggers": [{ "id": "EventPhaseCompleted", "liveopsId": "Trail", "chainIndex": 1, "priority": 1 }] }]
                """,
        });
        Spin(game, Enter(game));
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { iapItemId: "spins", SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        game.Pay(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "trailEntryPopup", SceneObject.IsActiveInScene: true }]);
        Assert.Equal(2, Find(game).Event!.ChainIndex);
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>While auto-play is on, the player spins until nothing is left, and is offered more once.</summary>
    [Fact]
    public void SpinByItselfUntilNothingIsLeft()
    {
        using PlayedBoard game = Open();
        TrailCanvas canvas = Enter(game);
        game.Press(canvas.wheel.spinButton);
        game.RunUntil(() => canvas.wheel.IsAutoPlayOn);
        game.Release();
        game.RunUntil(() =>
        {
            // The path may lead to a gift, which has to be opened.
            if (game.Router.popUps.FindShown<GiftPopup>()?.SceneObject.GetAllBelow<Button>().LastOrDefault(HeadlessGame.CanClick) is { } open)
                game.Click(open);
            return game.Player.GetCurrency("TS") == 0 && canvas.controls.IsInteractable;
        }, 120f);
        Assert.False(canvas.wheel.IsAutoPlayOn);
        Assert.Equal(0, game.ServerBank["TS"]);
        game.RunUntil(() => game.Events.Count(sent => sent["event"].EndsWith("insufficient_tokens_popup_opened", StringComparison.Ordinal)) == 1);

        game.Run(1f);
        game.PressBack();
        game.Run(1f);
        game.PressBack();
        game.GoOn(() => !Find(game).InTrailScene);
        game.Run(2f);
        game.AssertEqualBooks();
    }

    /// <summary>The player turns the wheel while the spins that they have bought are still flying to their counter.</summary>
    [Fact]
    public void CountBoughtSpinsOnce()
    {
        using PlayedBoard game = Open();
        TrailCanvas canvas = Enter(game);
        game.Server.Change(game.Player.GetPlayFabId(), player => (player.Balances["TS"], player.Balances["GM"]) = (0, 500));
        game.Await(game.Router.TakeOverBalances(game.Player));
        game.Click(canvas.wheel.spinButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(1f);
        game.Pay(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);
        game.RunUntil(() => game.Player.GetCurrency("TS") > 0 && game.Router.popUps.OpenPopupsAmount == 0);
        long left = game.Player.GetCurrency("TS") - 1;
        game.Click(canvas.wheel.spinButton);
        HashSet<string> shown = [];
        game.RunUntil(() =>
        {
            shown.Add(canvas.wheel.tokensCounter.text!.Text);
            return canvas.controls.IsInteractable;
        });
        Assert.Equal([$"{left}"], shown);
    }

    /// <summary>The player has bought more spins while the first ones still fly. The counter mustn't run ahead of those that have arrived.</summary>
    [Fact]
    public void CountSpinsWhenTheyArrive()
    {
        using PlayedBoard game = Open();
        TrailCanvas canvas = Enter(game);
        double before = canvas.wheel.tokensCounter.Value;
        Task first = Grant(), second = Grant();
        game.Await(first);
        Assert.Equal((before + 20, false), (canvas.wheel.tokensCounter.Value, second.IsCompleted));
        game.Await(second);
        Assert.Equal(before + 40, canvas.wheel.tokensCounter.Value);

        Task Grant() => game.Managers.Prizes.GrantVirtualCurrencies(
            new Dictionary<string, long> { ["TS"] = 20 }, new PrizeOccasion(RewardGainSource.PackPromotion));
    }

    /// <summary>A player who is in the scene when the event ends may play on, and takes home what was won.</summary>
    [Fact]
    public void LetPlayersStayBeyondItsEnd()
    {
        using PlayedBoard game = Open(at: LAST_MINUTES);
        TrailCanvas canvas = Enter(game);
        TrailEventsManager trail = Find(game);
        GiveSpins(game, 100);
        game.Click(canvas.wheel.betButton);
        game.Leave(5 * 60f);
        Assert.True(trail.Event!.GetSecondsRemaining(game.Player.ServerTime) <= 0);
        game.Run(1f);
        game.GoOn(() => true);

        // The spins are too few for the bet, and none are sold after the end.
        GiveSpins(game, 1 - (int)game.Player.GetCurrency("TS"));
        Assert.False(canvas.wheel.spinButton.isTurnAllowed);
        game.Click(canvas.wheel.spinButton);
        game.Run(0.5f);
        Spin(game, canvas);
        Assert.Equal(Look(game).Location, canvas.gamePlay.CurrentLocation);
        Assert.NotEqual(0, canvas.gamePlay.CurrentLocation);

        game.PressBack();
        game.GoOn(() => !Find(game).InTrailScene);
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.False(game.Router.Find<Sticker>("trailBadge")!.SceneObject.IsActiveInScene);
        game.Build();
    }

    /// <summary>The smallest bet is 2 here, so a single spin is of no use once no more are sold.</summary>
    [Fact]
    public void LeadHomeAfterItsEndWhenTheSpinsAreTooFew()
    {
        using var game = new PlayedBoard(player => player.Level = 8, at: LAST_MINUTES, content: new()
        {
            ["title-data"] = """
                { "json": { "trail_bet_per_level": {
                  "levelGroupBets": [{ "startLevel": 0, "possibleBets": [{ "betNumber": 2, "stepOpens": 0 }] }] } } }
                """,
        });
        TrailCanvas canvas = Enter(game);
        GiveSpins(game, 1 - (int)game.Player.GetCurrency("TS"));
        game.Leave(5 * 60f);
        game.GoOn(() => !Find(game).InTrailScene);
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>After the event's end there is no next phase, which must not be reported as an error.</summary>
    [Fact]
    public void EndWithAPhaseThatIsCompletedAfterItsEnd()
    {
        using PlayedBoard game = Open("""
            { "phases": [
                { "120": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } } },
                { "120": { "type": "grand_prize", "prize_bundle": { "bundle_id": "", "virtual_currencies": { "GM": 1 } } } }
            ], "config": { "game_config": { "wheel_slice_results": [120] } } }
            """, LAST_MINUTES);
        TrailCanvas canvas = Enter(game);
        game.Leave(5 * 60f);
        game.GoOn(() => canvas.controls.IsInteractable && game.Router.popUps.OpenPopupsAmount == 0);
        Spin(game, canvas);
        game.GoOn(() => !Find(game).InTrailScene);
        game.Run(3f);
        game.AssertEqualBooks();
        Assert.DoesNotContain(game.Events, sent => sent["event"] == "init_next_phase_error");
        Assert.False(game.Router.Find<Sticker>("trailBadge")!.SceneObject.IsActiveInScene);
    }

    private static void GiveSpins(PlayedBoard game, int spins)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["TS"] += spins);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["TS"] = spins });
    }

    /// <param name="content">The changes to the event's content.</param>
    /// <param name="hasFaults">The server may log errors about the content.</param>
    private static PlayedBoard Open(string content = "{}", string at = "2026-01-07T19:00:00Z", bool hasFaults = false) => new(
        player => player.Level = 8, at: at, expectsErrors: hasFaults, content: new() { ["trail/event"] = content });

    private static TrailCanvas Enter(PlayedBoard game)
    {
        game.GoOn(() => game.Host.Scenes.Find<TrailCanvas>() is { controls.IsInteractable: true, wheel.spinButton.isInteractable: true });

        // Runs until the clouds of the transition have gone.
        game.Run(1f);
        return game.Find<TrailCanvas>();
    }

    private static void Spin(PlayedBoard game, TrailCanvas canvas)
    {
        game.Click(canvas.wheel.spinButton);
        game.GoOn(() => !canvas.Exists() || canvas.controls.IsInteractable);
    }

    private static TrailEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<TrailEventsManager>();

    private static LotusTrail.Progress Look(PlayedBoard game) =>
        game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<LotusTrail>().Find(player)!.Value.Progress);
}
