using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Liveops;

/// <summary>The week's mission bar of the real server: it ends on Mondays at 11:00, and the next one begins at 12:00.</summary>
public sealed class TimedEventShould
{
    [Fact]
    public void EndWithItsTimeButNotInATurn()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-12T10:57:00Z");
        (MadeUpBar bar, Sticker badge) = Find(game);
        Assert.Equal(["shown", "joined"], bar.Heard);
        Assert.StartsWith("00:02:", badge.timerText!.Text, StringComparison.Ordinal);

        game.RunUntil(() => bar.Event!.GetSecondsRemaining(game.Player.ServerTime) < 2, seconds: 200f);
        game.StartBuilding();
        game.Run(2f);
        Assert.Equal((0, true), (bar.Event!.GetSecondsRemaining(game.Player.ServerTime), game.Board.IsTurnInProgress));
        Assert.True(bar.IsAvailable());

        game.RunToEndOfTurn();
        game.Run(1f);
        Assert.Equal(["shown", "joined", "over"], bar.Heard);
        Assert.False(badge.SceneObject.IsActive);
    }

    [Fact]
    public void ComeWhileThePlayerPlays()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-12T11:59:30Z");
        (MadeUpBar bar, Sticker badge) = Find(game);
        Assert.Empty(bar.Heard);

        game.Run(65f);
        Assert.Equal(["shown", "joined"], bar.Heard);
        Assert.True(badge.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void OpenWithItsLevel()
    {
        using PlayedBoard game = Open(level: 3, at: "2026-01-10T11:30:00Z", coins: 1_000_000);
        (MadeUpBar bar, Sticker badge) = Find(game);
        Assert.Equal(["shown"], bar.Heard);
        Assert.True(badge.IsLocked);
        game.Click(badge.clickButton!);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "Unlock_Popups", bodyTextHolder.textEl.Text: "Island 4" }]);
        game.Run(0.5f);
        game.Click(game.Router.popUps.OpenPopups[0].actionButton!);
        game.Run(1f);

        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(1.5f);
        game.Click(game.Router.islandPage.buildAllButton.button);
        game.RunUntil(() => bar.Heard.Count > 1);
        Assert.Equal(["shown", "joined"], bar.Heard);
        Assert.False(badge.IsLocked);
    }

    [Fact]
    public void IntroduceItselfOnceInEachRun()
    {
        using PlayedBoard game = Open(level: 10, at: "2026-01-05T12:30:00Z", content: new()
        {
            ["event"] = """{ "config": { "trigger_entry_popup": true } }"""
        });
        game.RunUntil(() => game.Router.popUps.OpenPopups is [{ id: "liteModeEntryPopup" }]);
        Assert.False(Find(game).Bar.ShowEntryPopup());
    }

    private static PlayedBoard Open(int level, string at, long coins = 0, Dictionary<string, string>? content = null) => new(
        player => (player.Level, player.Balances["CN"]) = (level, coins), at: at, content: content,
        addFeatures: [typeof(MadeUpBar), typeof(MadeUpBar.Predicate)]);

    private static (MadeUpBar Bar, Sticker Badge) Find(PlayedBoard game) =>
        (game.Managers.Features.Get<MadeUpBar>(), game.Router.Find<Sticker>("madeUpBadge")!);
}
