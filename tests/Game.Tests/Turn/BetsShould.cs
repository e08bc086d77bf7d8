using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Turn;

public sealed class BetsShould
{
    private const int BET_LEVEL = 3;

    /// <summary>Keeps the bets of all levels as they are.</summary>
    private const string OWN_BETS = """{ "json": { "unlock_config": { "unlockBarIsActive": false } } }""";

    [Fact]
    public void MultiplyTheCostAndThePrizesOfATurn()
    {
        using PlayedBoard game = Open(BET_LEVEL, isUnlocked: true);
        List<string> seen = [];
        for (int i = 0; i < 6; i++)
        {
            game.Click(game.Router.betButton);
            seen.Add(game.Router.betButton.text.Text);
        }

        Assert.Equal(["x2", "x3", "x5", "x10", "x15", "x1"], seen);

        for (int i = 0; i < 3; i++)
            game.Click(game.Router.betButton);

        long steps = game.Player.GetSteps();
        game.Build();
        Assert.Equal(steps - 5, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>A higher bet after the bridge has met the pillar would pay more than it cost.</summary>
    [Fact]
    public void StayAsTheyWereAtThePress()
    {
        using PlayedBoard game = Open(BET_LEVEL, isUnlocked: true);
        long steps = game.Player.GetSteps();
        game.StartBuilding();
        game.Click(game.Router.betButton);
        Assert.Equal(1, game.Models.Game.bet.value);

        // The bet may still change during the turn, though not by the player.
        game.Models.Game.bet.Increase(steps, isBoosterActive: false);
        game.RunToEndOfTurn();
        Assert.Equal(steps - 1, game.Player.GetSteps());
        Assert.Equal("1", game.Events.Last(sent => sent["event"] == "step")["current_bet"]);
        game.AssertEqualBooks();
    }

    /// <summary>Who can't even pay the smallest bet is offered energy, and not a smaller bet.</summary>
    [Fact]
    public void OfferEnergyBelowTheSmallest()
    {
        using var game = new PlayedBoard(player => player.Level = BET_LEVEL, steps: 1, content: new()
        {
            ["title-data"] = """
                { "json": { "bet_per_level_new": { "levelGroupBets": [
                    { "startLevel": 0, "possibleBets": [{ "betNumber": 2, "stepOpens": 0, "type": 0 }] }
                ] } } }
                """
        });
        game.AnswerNews();
        game.Press(game.Router.buildButton);
        game.Release();
        game.RunUntil(game.Sees<KeepPlayingOffer>, 3f);
        Assert.True(game.Managers.LiteMode.CanJoinLiteMode());
    }

    /// <summary>From level 10 on, the smallest bet is 2.</summary>
    [Fact]
    public void RiseToTheSmallestOfANewLevel()
    {
        using PlayedBoard game = Open(9, isUnlocked: true, new() { ["title-data"] = OWN_BETS });
        game.AnswerNews();
        Assert.Equal("x1", game.Router.betButton.text.Text);
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Level = 10);
        game.Await(game.Player.SetLevel(10));
        game.Managers.Bets.LevelChanged();
        game.RunUntil(game.Sees<TextPopup>, 3f);
        Assert.Equal(("x2", "x2"), (game.Find<TextPopup>().text!.Text, game.Router.betButton.text.Text));

        game.Run(3f);
        long steps = game.Player.GetSteps();
        game.Build();
        Assert.Equal(steps - 2, game.Player.GetSteps());
        game.AssertEqualBooks();
    }

    /// <summary>The last energy doesn't pay for a bridge any more, and must not keep the player from playing on for small prizes.</summary>
    [Fact]
    public void LeaveLiteModeOpenToPlayersWithLessThanTheSmallest()
    {
        using var game = new PlayedBoard(
            player => player.Level = 10,
            preferences =>
            {
                preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1);
                preferences.SetInt("hasSeenLiteMode", 1);
            },
            steps: 1,
            content: new() { ["title-data"] = OWN_BETS });
        game.AnswerNews();
        game.Await(game.Managers.LiteMode.EnterLiteMode());
        game.Build();
        Assert.Equal((49, 1), (game.ServerBank["SL"], game.ServerBank["ST"]));

        game.Click(game.Router.exitLiteModeBadge);
        game.RunUntil(() => !game.Managers.LiteMode.IsLiteModeActive);
        game.Run(3f);
        Assert.Equal("x2", game.Router.betButton.text.Text);
        game.AssertEqualBooks();
    }

    [Fact]
    public void StayLockedForBeginnersOnADeviceOfAnotherPlayer()
    {
        using var game = new PlayedBoard(player => player.Level = BET_LEVEL - 1, remember: preferences =>
        {
            preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1);
            preferences.SetInt("player_bet_numberbet_per_level_new", 10);
        });
        game.Click(game.Router.betButton);
        game.Run(3f);
        game.Build();
        game.AssertEqualBooks();
    }

    /// <summary>When the player comes back, energy has regenerated, which the bet may need.</summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(7, 15)]
    [InlineData(100, 15)]
    public void BeRememberedWhenThePlayerComesBack(int steps, int bet)
    {
        using var game = new PlayedBoard(
            player =>
            {
                player.Level = BET_LEVEL;
                player.Balances["ST"] = steps;
                player.Write("energy", HeadlessGame.Today.GetUtcNow().AddDays(-1));
            },
            preferences =>
            {
                preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1);
                preferences.SetInt("player_bet_numberbet_per_level_new", bet);
            });
        game.RunUntil(() => game.Player.GetSteps() == game.Models.Game.maxEnergy);
        game.Run(1f);
        Assert.Equal(($"x{bet}", 0), (game.Router.betButton.text.Text, game.Router.popUps.OpenPopupsAmount));
    }

    /// <summary>During a raid, energy can arrive, and a booster can end. A message over the raid would be closed by the next press.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BeAnnouncedAfterTheRaid(bool isBooster)
    {
        using var game = new PlayedBoard(
            player => player.Level = BET_LEVEL, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 50,
            content: new() { ["raids"] = "{}", ["outcomes"] = """{ "first": ["Steal"] }""" });
        game.StartBuilding();
        game.RunUntil(game.Sees<StealMiniGame>, 90f);
        game.Run(2f);
        if (isBooster)
            game.Managers.Bets.ActivateBooster("bet_mania");
        else
            game.Player.GiveSteps(1);
        game.Run(0.5f);
        Assert.False(game.Sees<TextPopup>());

        game.RunUntil(() =>
        {
            if (game.Host.Scenes.Find<MiniGame>() is { } raid && PlayRaids.FindButton(raid) is { } button && HeadlessGame.CanClick(button))
                game.Click(button);
            return game.Sees<TextPopup>();
        }, 90f);
        Assert.Null(game.Host.Scenes.Find<MiniGame>());
    }

    [Fact]
    public void OpenWithTheirPopup()
    {
        using PlayedBoard game = Open(BET_LEVEL, isUnlocked: false);
        game.Click(game.Router.betButton);
        game.Run(0.3f);
        Assert.Equal("Bets open on island 3", game.Find<TextPopup>().text!.Text);
        Assert.Equal(1, game.Models.Game.bet.value);
        game.Run(3f);

        PopUp intro = game.Await(game.Managers.Bets.RenderBetPopupPopupOnEvent())!;
        game.Await(game.Router.popUps.Open(intro));
        game.Run(0.5f);
        game.Click(intro.actionButton!);
        game.Run(2f);
        game.Click(game.Router.betButton);
        Assert.Equal(2, game.Models.Game.bet.value);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void ShowTheirButtonOneLevelEarlier(int level, bool isSeen)
    {
        using PlayedBoard game = Open(level, isUnlocked: false);
        Assert.Equal(isSeen, game.Router.betButton.SceneObject.IsActive);
    }

    [Theory]
    [InlineData(MenuTabConstants.GAME_TAB_NAME)]
    [InlineData(MenuTabConstants.ISLAND_TAB_NAME)]
    public void AnnounceAHigherOneWhenThePlayerIsOnTheBoard(string tab)
    {
        using var game = new PlayedBoard(
            player => player.Level = BET_LEVEL, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 49);
        game.Click(game.Router.menuTabs.GetTab(tab)!);
        game.Run(1f);
        game.Player.GiveSteps(1);
        game.Run(0.5f);
        Assert.Equal(tab == MenuTabConstants.GAME_TAB_NAME, game.Sees<TextPopup>());

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        game.RunUntil(() => game.Sees<TextPopup>());
        Assert.Equal("Tap x1 for more!", game.Find<TextPopup>().text!.Text);
    }

    [Fact]
    public void AnnounceAHigherOneAfterThePopupThatBroughtTheEnergy()
    {
        using var game = new PlayedBoard(
            player => player.Level = BET_LEVEL, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 49);
        PopUp intro = game.Await(game.Managers.Bets.RenderBetPopupPopupOnEvent())!;
        game.Await(game.Router.popUps.Open(intro));
        game.Player.GiveSteps(1);
        game.Run(1f);
        Assert.False(game.Sees<TextPopup>());

        game.Click(intro.actionButton!);
        game.RunUntil(() => game.Sees<TextPopup>());
        Assert.Equal("Tap x1 for more!", game.Find<TextPopup>().text!.Text);
    }

    [Fact]
    public void RestAfterThePlayerHasChosenToBetLess()
    {
        using var game = new PlayedBoard(
            player => player.Level = BET_LEVEL, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, 1), steps: 49);
        game.Managers.Bets.ChooseSmallestBet();
        game.Player.GiveSteps(1);
        game.Run(0.5f);
        Assert.False(game.Sees<TextPopup>());
    }

    private static PlayedBoard Open(int level, bool isUnlocked, Dictionary<string, string>? content = null) => new(
        player => player.Level = level, preferences => preferences.SetInt(BetManager.BET_UNLOCKED_KEY, isUnlocked ? 1 : 0), content: content);
}
