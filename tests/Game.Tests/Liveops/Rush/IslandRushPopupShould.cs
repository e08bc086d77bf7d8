using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Islands;

namespace Kestrane.Tests.Liveops.Rush;

public sealed class IslandRushPopupShould
{
    /// <summary>Five of the thirteen steps fit on the screen.</summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(4, false, 0)]
    [InlineData(5, false, 4)]
    [InlineData(5, true, 0)]
    [InlineData(8, false, 4)]
    [InlineData(9, false, 8)]
    [InlineData(9, true, 4)]
    [InlineData(13, false, 8)]
    public void ScrollToThePlayersStep(int reached, bool isArriving, int first) =>
        Assert.Equal(first, IslandRushPopup.FindFirst(reached, steps: 13, places: 5, isArriving));

    /// <summary>Two of nine islands are finished, and three fit on the screen.</summary>
    [Fact]
    public void FillItsBarAsItCounts()
    {
        using var game = new PlayedSampleBoard();
        IslandRushPopup popup = game.Host.Scenes.Active.AddCanvas("Popup").Add(new IslandRushRowLayout());
        Samples.Fill("islandRush", popup);
        popup.Show();
        game.Run(2f);
        Assert.Equal("2/9", popup.counterText.Text);
        Assert.Equal(2f / 9f, popup.bar!.rect!.AnchorMax.X, 0.01f);
    }

    /// <summary>
    /// The device that has seen the rush completed shows it in the older popup until its time is up. Another device must not show it.
    /// </summary>
    [Fact]
    public void LeaveOutARushThatWasCompletedElsewhere()
    {
        const string PRIZE = """{ "bundle_id": "", "virtual_currencies": { "ST": 9 } }""";
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (8, 10_000_000_000), at: "2026-02-04T19:00:00Z", events: [], content: new()
            {
                ["title-data"] = """
                    { "json": { "unlock_config": { "unlockBarIsActive": false }, "island_rush_configuration": { "use_new_flow": false } } }
                    """,
                ["rush/event"] = $$"""{ "config": { "prize_bundle_ids": [{ "prize_bundle": {{PRIZE}}, "backup_prize_bundle": {{PRIZE}} }] } }"""
            });
        game.AnswerNews();
        game.Server.Change(game.Player.GetPlayFabId(), player =>
        {
            player.Level = 9;
            game.Server.Get<Actions>().Tell(player, new IslandCompleted(8));
        });
        game.ComeBackAt("2026-02-05T07:00:00Z");
        game.AnswerNews();
        NewIslandShould.GoToNextIsland(game);
        List<string> seen = [];
        game.Router.popUps.OnPopupOpens += seen.Add;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        game.AnswerNews();
        game.Click(((Sticker)game.Router.Find<Interactable>("islandRushBadge")!).clickButton!);
        game.Run(2f);

        Assert.DoesNotContain("islandRush", seen);
        Assert.True(game.Managers.Features.Get<IslandRushManager>().IsEventActive);
    }

    /// <summary>
    /// The badge is marked from the start on while the player can pay for the whole island. After that, the next island costs more.
    /// </summary>
    [Fact]
    public void MarkTheBadgeWhenTheCoinsSufficeForTheIsland()
    {
        using var game = new PlayedBoard(player => (player.Level, player.Balances["CN"]) = (8, 0), at: "2026-02-04T19:00:00Z", events: []);
        game.AnswerNews();
        long price = game.Player.island!.GetRemainingCost();
        Badge mark = ((Sticker)game.Router.Find<Interactable>("islandRushBadge")!).badge!;
        Assert.False(mark.IsShown);

        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["CN"] = price);
        game.ComeBackAt("2026-02-05T07:00:00Z");
        mark = ((Sticker)game.Router.Find<Interactable>("islandRushBadge")!).badge!;
        Assert.True(mark.IsShown);

        NewIslandShould.GoToNextIsland(game);
        Assert.False(mark.IsShown);
    }
}
