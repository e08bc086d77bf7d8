using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Turn;

public sealed class AutoPlayShould
{
    private const int GOAL = 10;
    private const string SCORE = "auto_playScore", DATE = "auto_playDate";

    [Fact]
    public void BeEarnedWithPerfectBridges()
    {
        using PlayedBoard game = Open(GOAL - 2);
        game.Build();
        game.Build(excess: 0.35f);
        game.Click(game.Router.autoPlayBar);
        Assert.False(game.Managers.AutoPlay.IsAutoPlayActive);
        Assert.False(AsksForAPress());

        game.Build();
        Assert.True(AsksForAPress());
        game.Click(game.Router.autoPlayBar);
        Assert.True(game.Managers.AutoPlay.IsAutoPlayActive);
        Assert.False(AsksForAPress());

        bool AsksForAPress() => game.Host.Scenes.FindAll<Label>().Any(label => label.Text == "TAP!");
    }

    [Fact]
    public void BuildPerfectBridgesUntilItIsSwitchedOff()
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => Steps(game).Count == 6);
        game.Click(game.Router.autoPlayBar);
        game.RunToEndOfTurn();
        game.Run(5f);

        List<IReadOnlyDictionary<string, string>> steps = Steps(game);
        Assert.Equal(6, steps.Count);
        Assert.All(steps, step => Assert.Equal(("3", "1"), (step["score"], step["auto_ind"])));
        game.AssertEqualBooks();
    }

    [Fact]
    public void StayOnAfterADoubleClick()
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.Run(0.2f);
        game.Click(game.Router.autoPlayBar);
        Assert.True(game.Managers.AutoPlay.IsAutoPlayActive);
    }

    /// <summary>The bridge under construction is finished: it isn't cut short, and no other one follows behind the open menu.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EndWithAPressOfTheBuildButtonOrTheMenu(bool isMenu)
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.Run(0.3f);
        game.Click(isMenu ? game.Router.mainMenu.menuButton : game.Router.buildButton);
        game.RunToEndOfTurn();
        game.Run(3f);

        Assert.False(game.Managers.AutoPlay.IsAutoPlayActive);
        Assert.Equal("3", Assert.Single(Steps(game))["score"]);
    }

    [Fact]
    public void EndWhenTheWindowIsLeftOrTheStepsAreUsedUp()
    {
        using PlayedBoard game = Open(GOAL, steps: 3);
        game.Click(game.Router.autoPlayBar);
        game.Run(1f);
        game.Leave(1f);
        game.Run(10f);
        Assert.Single(Steps(game));

        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => !game.Managers.AutoPlay.IsAutoPlayActive);
        Assert.Equal(game.ServerBank["ST"], game.Player.GetSteps());
        Assert.Equal(0, game.Player.GetSteps());
        game.RunUntil(game.Sees<KeepPlayingOffer>, 1f);
    }

    [Fact]
    public void SayThatEnergyIsMissingWhenItIsSwitchedOn()
    {
        using PlayedBoard game = Open(GOAL, steps: 0);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(game.Sees<KeepPlayingOffer>, 1f);
        Assert.False(game.Managers.AutoPlay.IsAutoPlayActive);
    }

    [Fact]
    public void BeginAfterTheTurnInWhichItIsSwitchedOn()
    {
        using PlayedBoard game = Open(GOAL);
        game.StartBuilding();
        game.Click(game.Router.autoPlayBar);
        Assert.False(game.Managers.AutoPlay.IsAutoPlayActive);

        game.RunUntil(() => Steps(game).Count == 2);
        Assert.Equal(["0", "1"], Steps(game).Select(step => step["auto_ind"]));
    }

    [Fact]
    public void LeaveTheNextBridgeToAPlayerWhoHoldsTheButton()
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => game.Board.IsTurnInProgress);
        game.Click(game.Router.autoPlayBar);
        game.Press(game.Router.buildButton);
        game.RunToEndOfTurn();
        game.Run(0.2f);
        Assert.True(game.Board.IsTurnInProgress);
    }

    /// <summary>The player presses a tab between two turns, when the page changes at once.</summary>
    [Fact]
    public void EndWhenThePlayerLeavesTheBoard()
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => game.Board.IsTurnInProgress);
        game.RunUntil(() => !game.Board.IsTurnInProgress);
        MenuTab island = game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        island.Select(dummyClick: true);
        game.Run(2f);
        Assert.Equal((true, false, false), (island.IsSelected(), game.Board.IsTurnInProgress, game.Managers.AutoPlay.IsAutoPlayActive));
    }

    /// <summary>Whoever looks needs about eighteen bridges to fill the bar.</summary>
    [Fact]
    public void BuildFewerBridgesThanItHasCost()
    {
        using PlayedBoard game = Open(GOAL);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(() => !game.Managers.AutoPlay.IsAutoPlayActive && !game.Board.IsTurnInProgress, 300f);
        Assert.InRange(Steps(game).Count, 5, 15);
    }

    /// <summary>The goal may have been higher when the player reached the score.</summary>
    [Theory]
    [InlineData(GOAL)]
    [InlineData(GOAL + 5)]
    public void EndWithItsTime(int score)
    {
        using PlayedBoard game = Open(score);
        bool isTold = false;
        game.Router.autoPlayBar.OnTimerStopsInGame.Add(() => isTold = true);
        game.RunUntil(() => game.Router.autoPlayBar.GetTime() <= 2f, 600f);
        game.Click(game.Router.autoPlayBar);
        game.Run(10f);
        game.RunToEndOfTurn();
        Assert.False(game.Managers.AutoPlay.IsAutoPlayActive);
        Assert.Equal(0, game.Router.autoPlayBar.amountCounter.Value);
        Assert.Single(Steps(game));
        Assert.True(isTold);
    }

    /// <summary>Back from the raid, the player learns why the builder has stopped.</summary>
    [Fact]
    public void TellOfItsEndAfterARaid()
    {
        using PlayedBoard game = Open(GOAL, content: new() { ["raids"] = "{}", ["outcomes"] = """{ "first": ["Steal"] }""" });
        bool isTold = false;
        game.Router.autoPlayBar.OnTimerStopsInGame.Add(() => isTold = true);
        game.Click(game.Router.autoPlayBar);
        game.RunUntil(game.Sees<StealMiniGame>, 90f);
        game.Run(game.Router.autoPlayBar.GetTime() + 3f);
        Assert.False(isTold);

        game.RunUntil(() =>
        {
            if (game.Host.Scenes.Find<MiniGame>() is { } raid && PlayRaids.FindButton(raid) is { } button && HeadlessGame.CanClick(button))
                game.Click(button);
            return !game.Board.IsTurnInProgress;
        }, 90f);
        game.Run(3f);
        Assert.True(isTold);
        Assert.Single(Steps(game));
        Assert.Equal(0, game.Router.autoPlayBar.amountCounter.Value);
    }

    [Theory]
    [InlineData(10, 30)]
    [InlineData(50, 0)]
    public void KeepItsTimeOverARestart(int secondsAgo, int secondsLeft)
    {
        using PlayedBoard game = Open(
            GOAL, fullSince: HeadlessGame.Today.GetUtcNow().AddSeconds(-secondsAgo).Ticks.ToString(CultureInfo.InvariantCulture));
        Assert.InRange(game.Router.autoPlayBar.GetTime(), secondsLeft - 10, secondsLeft);
        Assert.Equal(secondsLeft > 0 ? GOAL : 0, game.Router.autoPlayBar.amountCounter.Value);
    }

    [Fact]
    public void BeginAnewWhenItsSavedTimeIsUnreadable()
    {
        using PlayedBoard game = Open(GOAL, fullSince: "yesterday");
        Assert.Equal(0, game.Router.autoPlayBar.amountCounter.Value);
    }

    private static List<IReadOnlyDictionary<string, string>> Steps(PlayedBoard game) =>
        game.Events.FindAll(sent => sent["event"] == "step");

    private static PlayedBoard Open(int score, int steps = 100, string? fullSince = null, Dictionary<string, string>? content = null) => new(
        player => player.Level = 4,
        preferences =>
        {
            preferences.SetInt(SCORE, score);
            if (score == GOAL)
                preferences.SetText(DATE, fullSince ?? HeadlessGame.Today.GetUtcNow().Ticks.ToString(CultureInfo.InvariantCulture));
        }, steps, content: content);
}
