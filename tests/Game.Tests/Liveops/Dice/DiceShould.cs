using System.Globalization;
using System.Text.RegularExpressions;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

/// <summary>The picnic begins on the season's second Tuesday and lasts four days. Players of level 8 are always invited.</summary>
public sealed class DiceShould
{
    [Fact]
    public void LeadToTheBoardAndBackWithThePrizes()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        DiceEventsManager dice = Find(game);
        Assert.Equal(30, canvas.tokensCounter.Value);
        while (!dice.HasRewardsToGrant)
            Roll(game, canvas);

        GoHome(game);
        Assert.Equal(Look(game).Board.Score, dice.Event!.EventSceneGae.Total);
    }

    [Fact]
    public void OpenTheGoldenBoardAfterTheFirstOne()
    {
        // The grand prize may contain throws, which count at once.
        using var game = new PlayedBoard(player => player.Level = 8, at: "2026-01-14T19:00:00Z", events: ["Dice"], content: new()
        {
            ["dice/event"] = """{ "config": { "grand_prize_bundle": { "bundle_id": "pack_3", "virtual_currencies": { "ST": 200, "DS": 7 } } } }""",
        });
        Change(game, board => board with { Score = game.Server.Get<Picnic>().Rules.Goal - 1 }, throws: 500);
        DiceCanvas first = Enter(game);
        do
        {
            Roll(game, first);
            Assert.Equal(game.ServerBank["DS"], game.Player.GetCurrency("DS"));
        }
        while (first.Exists() && first.controls.IsInteractable);

        DiceCanvas golden = Enter(game);
        Assert.True(Find(game).Event!.IsGoldenBoard);
        Assert.False(Find(game).HasRewardsToGrant);

        // The golden board has no end, so it shows no grand prize.
        Assert.False(golden.milestones.grandPlate.SceneObject.IsActive);
        Roll(game, golden);
        GoHome(game);
        Assert.True(Look(game).Board.IsGolden);
    }

    [Fact]
    public void ThrowAgainAndAgainWhileAutoPlayIsOn()
    {
        using PlayedBoard game = Open();
        Change(game, board => board with { Score = 31 }, throws: 4);
        DiceCanvas canvas = Enter(game);
        game.Press(canvas.spinButton);
        game.Run(1.5f);
        game.Release();
        Assert.True(canvas.spinButton.IsAutoPlayOn);
        game.RunUntil(() => !canvas.spinButton.IsAutoPlayOn && canvas.controls.IsInteractable, 90f);

        // An offer for more dice opens by itself.
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);
        game.Run(1f);
        game.Click(((CommercialPopup)game.Router.popUps.OpenPopups[0]).price!.button);
        game.GoOn(() => game.Player.GetCurrency("DS") > 0);
        game.Run(2f);
        long throws = game.Player.GetCurrency("DS");
        Assert.Equal(throws, canvas.tokensCounter.Value);
        Assert.Equal(10, game.Player.GetGems());
        int location = canvas.gamePlay.Board.CurrentLocation;
        Roll(game, canvas);
        Assert.NotEqual(location, canvas.gamePlay.Board.CurrentLocation);
        GoHome(game);
    }

    /// <summary>The golden board's last goal is repeated for ever, so it's never ticked off.</summary>
    [Fact]
    public void HaveAGoalAheadOnTheGoldenBoardForever()
    {
        using PlayedBoard game = Open();
        int all = game.Server.Get<Picnic>().Rules.Bar(isGolden: true).missions!.Sum(mission => mission.goal);
        Change(game, board => board with { IsGolden = true, Score = all + 1 }, throws: 10);
        Image plate = Enter(game).milestones.milestones[^1].SceneObject.GetAllBelow<Image>().First();
        Assert.Equal(game.Host.Assets.GetPicture("buttonRoundGold"), plate.Picture);
    }

    [Fact]
    public void ReportTheGoalThatComesNext()
    {
        const string GOALS = """
            { "gae_scene": { "regular": { "missions": [{ "goal": 9000, "prize_bundle": { "virtual_currencies": { "ST": 1 } }, "milestones": [
                { "goal": 4, "prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                { "goal": 8000, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }] }] } } }
            """;
        using var game = new PlayedBoard(
            player => player.Level = 8, at: "2026-01-14T19:00:00Z", events: ["Dice"], content: new() { ["dice/event"] = GOALS });
        DiceCanvas canvas = Enter(game);
        while (Find(game).Event!.EventSceneGae.Total == 0)
            Roll(game, canvas);

        Assert.Equal(("0", "1"), (FindGoal("bar_milestone_completed"), FindGoal("new_bar_milestone_started")));
        GoHome(game);

        string FindGoal(string report) => game.Events.Single(sent => sent["event"] == report)["current_milestone"];
    }

    /// <summary>New players can press only the dice at first.</summary>
    [Fact]
    public void LetNewPlayersThrowFirst()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        Assert.False(canvas.controls.IsInteractable || canvas.exit.IsInteractable);

        // The pictures that were on the clouds of the transition.
        List<DynamicImage> signs = game.Router.transitions.GetTransitionCanvas(canvas.SceneObject.Scene.Name).SceneObject.FindPlaces<DynamicImage>();
        Assert.Equal(["transition", "transition_title"], signs.Select(sign => sign.Id));
        Assert.Equal(((string[])["DS", "cake"]).Select(game.Host.Assets.GetPicture), signs.Select(sign => sign.Sprite));
        game.PressBack();
        game.Run(1f);
        Assert.True(Find(game).IsInScene);
        Roll(game, canvas);
        GoHome(game);
        game.Click(game.Router.Find<DiceBadge>("diceBadge")!);
        game.GoOn(() => game.Host.Scenes.Find<DiceCanvas>() is { spinButton.isInteractable: true }, popup => (popup as GaePopup)?.play);
        Assert.True(game.Find<DiceCanvas>().controls.IsInteractable);
        GoHome(game);
    }

    /// <summary>During auto-play the player can leave after the current throw.</summary>
    [Fact]
    public void LetThePlayerLeaveWhileTheyRollByThemselves()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        game.Press(canvas.spinButton);
        game.Run(1.5f);
        game.Release();
        game.RunUntil(() => canvas.exit.IsInteractable);
        game.Run(1f);
        Assert.True(canvas.spinButton.IsAutoPlayOn);
        game.Click(canvas.backButton);
        game.GoOn(() => !Find(game).IsInScene);
        Assert.NotEqual(0, game.Player.GetCurrency("DS"));
        game.Run(1f);
        game.AssertEqualBooks();
    }

    /// <summary>The button is held for auto-play, which would only begin on the way home.</summary>
    [Fact]
    public void BeginNoThrowOnTheWayHome()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        Roll(game, canvas);
        game.Click(canvas.spinButton);
        game.Run(0.5f);
        game.Click(canvas.backButton);
        canvas.spinButton.requiredHoldTime = float.PositiveInfinity;
        game.Press(canvas.spinButton);
        game.RunUntil(() => game.Host.Scenes.FindAll<TransitionCanvas>().Any());
        long throws = game.Player.GetCurrency("DS");
        canvas.spinButton.requiredHoldTime = 0.1f;
        game.GoOn(() => !Find(game).IsInScene);
        game.Release();
        game.Run(1f);
        Assert.Equal(throws, game.Player.GetCurrency("DS"));
        game.AssertEqualBooks();
    }

    /// <summary>An event's first pictures are those of the baskets that bring throws.</summary>
    [Fact]
    public void ShowThrowsOnTilesAsDice()
    {
        using PlayedBoard game = Open();
        DiceSteppingStone tile = Enter(game).gamePlay.Board.steppingStones.First(tile => tile.Shown is { Kind: "DS" });
        Assert.Equal(game.Host.Assets.GetPicture("DS"), tile.sign.Picture);
    }

    /// <summary>Prizes with items, a gift among them, and with currencies. The bet multiplies currencies, but not items.</summary>
    [Theory]
    [InlineData("bar_x2_30m_bundle", "GameBoosterTicket", 0)]
    [InlineData("pack_3", "PackTicket", 0)]
    [InlineData("wheel_ticket_bundle", "PromotionGameTicket", 0)]
    [InlineData("facebook_reward_bundle", "ST", 50)]
    [InlineData("bar_x2_30m_bundle", "gift", 0, "\"CN\": 5")]
    public void LayAnythingOnTheTiles(string item, string kind, long amount, string currencies = "")
    {
        string tile = $$$"""{ "prize_bundle": { "bundle_id": "{{{item}}}", "virtual_currencies": { {{{currencies}}} } } }""";
        using var game = new PlayedBoard(
            player => player.Level = 8, at: "2026-01-14T19:00:00Z", events: ["Dice"],
            changeContent: (_, text) => Regex.Replace(text, """("\d+": )\{ "prize_bundle": .*? \} \} \}""", "$1" + tile),
            content: new() { ["dice/event"] = """{ "config": { "show_introduction_flow": false } }""" });
        DiceCanvas canvas = Enter(game);
        game.Click(canvas.betButton);
        game.Run(0.5f);
        int bet = int.Parse(canvas.betButton.text.Text.Trim('x'), CultureInfo.InvariantCulture);
        Assert.True(bet > 1);
        DiceTilePrize shown = canvas.gamePlay.Board.steppingStones[5].Shown!;
        Assert.Equal((kind, amount * bet), (shown.Kind, amount > 0 ? shown.Amount : 0));
        do
            Roll(game, canvas);
        while (game.Events.Last(sent => sent["event"] == "dice_roll")["reward"] == "null");
        GoHome(game);
    }

    /// <summary>A throw that is repeated counts once on the server, and the piece moves on.</summary>
    [Fact]
    public void OutlastALostLine()
    {
        using PlayedBoard game = Open(hasCable: true);
        DiceCanvas canvas = Enter(game);
        for (int i = 0; i < 3; i++)
        {
            game.Cable!.LosesAnswers = true;
            game.Click(canvas.spinButton);
            game.Run(0.5f);
            game.Cable.Cut();
            game.Cable.LosesAnswers = false;
            game.GoOn(() => canvas.controls.IsInteractable);
        }

        Assert.Equal(Look(game).Board.Location, canvas.gamePlay.Board.CurrentLocation);
        GoHome(game);
    }

    /// <summary>The server doesn't know the throw, and refuses the next one.</summary>
    [Fact]
    public void GoOnFromTheServersStateAfterAFailedThrow()
    {
        using PlayedBoard game = Open();
        DiceCanvas canvas = Enter(game);
        game.ExpectsErrors = true;
        Change(game, board => board with { Location = 9, Score = 7 }, throws: 0, isHeard: false);
        Roll(game, canvas);
        Assert.Equal(9, canvas.gamePlay.Board.CurrentLocation);
        Assert.Equal((0, 7), (canvas.tokensCounter.Value, Find(game).Event!.EventSceneGae.Score));

        Change(game, board => board, throws: 10);
        Roll(game, canvas);
        GoHome(game);
    }

    /// <summary>The server refuses the throw, and then fails over a new match.</summary>
    [Fact]
    public void LeadHomeWithAWordWhenTheServerFails()
    {
        var network = new FaultyNetwork();
        using PlayedBoard game = Open(network: network);
        DiceCanvas canvas = Enter(game);
        game.ExpectsErrors = true;
        Change(game, board => board, throws: 0, isHeard: false);
        network.RefusedPath = "/v2/rpc/CreateMinigame";
        Roll(game, canvas);
        game.RunUntil(() => game.Router.popUps.FindShown() is { id: "errorPopup" });
    }

    /// <summary>Gifts open on the tile: their throws can be used at once, and their berries fill the bar.</summary>
    [Fact]
    public void TakeThrowsAndBerriesOutOfGifts()
    {
        const string GIFT = """{ "prize_bundle": { "bundle_id": "picnic_box", "virtual_currencies": { "CN": 5 } } }""";
        using var game = new PlayedBoard(
            player => player.Level = 8, at: "2026-01-14T19:00:00Z", events: ["Dice"],
            changeContent: (_, text) => Regex.Replace(text, """("\d+": )\{ "prize_bundle": .*? \} \} \}""", "$1" + GIFT),
            content: new()
            {
                ["catalog"] = """
                    { "items": [
                        { "id": "picnic_box", "class": "Gift", "name": "Box",
                          "data": { "Id": "Gift", "ItemId": "picnic_box_content", "image_url": "gift" } },
                        { "id": "picnic_box_content", "class": "Reward", "name": "Its content", "grants": { "DS": 3, "DG": 20, "ST": 4 } },
                        { "id": "goal_box", "class": "Gift", "name": "Box",
                          "data": { "Id": "Gift", "ItemId": "goal_box_content", "image_url": "gift" } },
                        { "id": "goal_box_content", "class": "Reward", "name": "Its content", "grants": { "DS": 7, "GM": 2 } }] }
                    """,
                ["dice/event"] = """
                    { "config": { "show_introduction_flow": false }, "gae_scene": { "regular": { "missions": [
                        { "goal": 30, "prize_bundle": { "bundle_id": "goal_box" }, "backup_prize_bundle": { "virtual_currencies": { "ST": 1 } } },
                        { "goal": 9000, "prize_bundle": { "virtual_currencies": { "ST": 1 } } }] } } }
                    """,
            });
        DiceCanvas canvas = Enter(game);
        game.Click(canvas.betButton);
        game.Run(0.5f);
        while (Find(game).Event!.EventSceneGae.Total < 40)
        {
            Roll(game, canvas);
            Assert.Equal(game.ServerBank["DS"], game.Player.GetCurrency("DS"));
            Assert.Equal(Look(game).Board.Score, Find(game).Event!.EventSceneGae.Total);
        }

        GoHome(game);
    }

    /// <summary>The throws that are left can be played after the end, also on the golden board, and with a smaller bet when they run out.</summary>
    [Fact]
    public void LetThePlayerUseUpTheThrowsWhenItIsOver()
    {
        using PlayedBoard game = Open("2026-01-17T10:57:30Z");
        DiceCanvas canvas = Enter(game);
        DiceEventsManager dice = Find(game);
        Roll(game, canvas);
        Change(game, board => board with { Score = game.Server.Get<Picnic>().Rules.Goal - 1 }, throws: 100);
        PopUp? note = null;
        game.RunUntil(() => (note = canvas.popUps.FindShown()) is { id: "eventEndedPopup" }, 180f);
        game.Run(1f);
        game.Click(note!.actionButton!);
        game.Run(1f);
        while (canvas.Exists() && canvas.controls.IsInteractable)
            Roll(game, canvas);

        DiceCanvas golden = Enter(game);
        Assert.True(dice.Event!.IsGoldenBoard);
        game.GoOn(() => golden.controls.IsInteractable);
        game.Click(golden.betButton);
        Change(game, board => board, throws: 3);
        while (dice.IsInScene && game.Player.GetCurrency("DS") > 0)
            Roll(game, golden);

        game.GoOn(() => !dice.IsInScene && dice.Event == null);
        game.Run(1f);
        game.AssertEqualBooks();
        Assert.False(game.Router.Find<DiceBadge>("diceBadge")!.SceneObject.IsActive);
        game.Build();
    }

    [Fact]
    public void SellNoThrowsAfterItsEnd()
    {
        using PlayedBoard game = Open("2026-01-17T10:57:30Z");
        DiceCanvas canvas = Enter(game);
        Change(game, board => board, throws: 0);
        game.Click(canvas.spinButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [CommercialPopup { SceneObject.IsActiveInScene: true }]);

        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "diceEventEndedPopup", SceneObject.IsActiveInScene: true }], 180f);
        game.GoOn(() => !Find(game).IsInScene && Find(game).Event == null);
        game.AssertEqualBooks();
    }

    /// <summary>Every pair of faces with that sum can appear; for a sum without a pair the dice still show something.</summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(7, 6)]
    [InlineData(12, 1)]
    public void ShowEveryPairOfFacesThatMakesTheSteps(int steps, int pairs)
    {
        var random = new Random(1);
        (int First, int Second)[] shown = [.. Enumerable.Range(0, 200).Select(_ => DiceGamePlay.FindValidPair(steps, random)).Distinct()];
        Assert.Equal(pairs, shown.Length);
        Assert.All(shown, pair => Assert.Equal(steps, pair.First + pair.Second));
        Assert.InRange(DiceGamePlay.FindValidPair(0, random).First, 1, 6);
    }

    [Theory]
    [InlineData(5, 10, 0, "1* 2 3 ... 10")]
    [InlineData(5, 10, 3, "3! 4* 5 ... 10")]
    [InlineData(5, 10, 6, "6! 7* 8 9 10")]
    [InlineData(5, 7, 7, "3! 4! 5! 6! 7!")]
    public void ShowHowFarTheGoalsAre(int plates, int missions, int active, string shown) => Assert.Equal(
        shown, string.Join(' ', DiceMilestonesHolder.Describe(plates, missions, active).Select(plate => plate.Title + plate.State switch
        {
            DiceMilestoneState.Active => "*",
            DiceMilestoneState.Completed => "!",
            _ => ""
        })));

    [Theory]
    [InlineData(0, 0)]
    [InlineData(4, 3)]
    [InlineData(8, 5)]
    [InlineData(10, 0)]
    public void ListTheGoalsAroundThePresentOne(int active, int first) => Assert.Equal(first, DiceMissionsPopup.FindStart(5, 10, active));

    private static PlayedBoard Open(string at = "2026-01-14T19:00:00Z", bool hasCable = false, FaultyNetwork? network = null) => new(
        player => player.Level = 8, at: at, hasCable: hasCable, events: ["Dice"], wrapTransport: network == null ? null : network.Wrap);

    private static DiceCanvas Enter(PlayedBoard game)
    {
        game.GoOn(() => game.Host.Scenes.Find<DiceCanvas>() is { spinButton.isInteractable: true });
        return game.Find<DiceCanvas>();
    }

    private static void Roll(PlayedBoard game, DiceCanvas canvas)
    {
        game.Click(canvas.spinButton);
        game.GoOn(() => !canvas.Exists() || canvas.controls.IsInteractable || !Find(game).IsInScene);
    }

    private static void GoHome(PlayedBoard game)
    {
        game.PressBack();
        game.GoOn(() => !Find(game).IsInScene);
        game.Run(1f);
        Assert.False(Find(game).HasRewardsToGrant);
        game.AssertEqualBooks();
    }

    private static DiceEventsManager Find(PlayedBoard game) => game.Managers.Features.Get<DiceEventsManager>();

    private static Picnic.Progress Look(PlayedBoard game) =>
        game.Server.Look(game.Player.GetPlayFabId(), player => game.Server.Get<Picnic>().Find(player)!.Value.Progress);

    /// <param name="isHeard">Whether the game is told its new number of throws.</param>
    private static void Change(PlayedBoard game, Func<DiceBoard, DiceBoard> change, int throws, bool isHeard = true)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            Picnic picnic = game.Server.Get<Picnic>();
            (EventRun run, Picnic.Progress progress) = picnic.Find(player)!.Value;
            picnic.Save(player, run, progress with { Board = change(progress.Board) });
            player.Balances["DS"] = throws;
        });
        if (isHeard)
            game.Await(game.Player.LoadVirtualCurrencies());
    }
}
