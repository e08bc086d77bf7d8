using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The unlock bar on the island has a hammer for each finished building.</summary>
public sealed class UnlockHammersShould
{
    [Fact]
    public void DisappearAsSoonAsTheirBuildingBreaks()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (4, 1_000_000), at: "2026-02-04T19:00:00Z", events: [],
            content: new() { ["title-data"] = "{}" });
        game.AnswerNews();
        IslandPage page = game.Router.islandPage;
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => page.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        string building = page.itemPopUp.currentSelectedItem!.Id;
        game.Click(page.itemPopUp.buyButton);
        UnlockProgress bar = game.Router.Find<UnlockProgress>("unlockBar")!;
        game.RunUntil(() => bar.AmountCounter.Value == 1);

        game.Player.island!.FindPlayerItem(building)!.BreakItem([], game.Player.DefaultAvatar);
        page.RefreshItems(game.Managers.Islands.GetPlayerIslandItemList());
        game.Run(0.5f);
        Assert.Equal(0, bar.AmountCounter.Value);
    }

    /// <summary>While the player looks at the finished island, the next one, which has more buildings, has no hammers yet.</summary>
    [Fact]
    public void NotCountTheNextIslandsBuildingsOverAFinishedOne()
    {
        using var game = new PlayedBoard(
            player => (player.Level, player.Balances["CN"]) = (7, 1_000_000_000), at: "2026-02-04T19:00:00Z", events: [],
            content: new() { ["title-data"] = "{}" });
        UnlockProgress bar = game.Router.Find<UnlockProgress>("unlockBar")!;
        List<double> counted = [];
        List<string> said = [];
        bool isFinished = false;
        NewIslandShould.GoToNextIsland(game, () =>
        {
            isFinished |= game.Router.islandPage.continueBtn.SceneObject.IsActiveInScene;
            if (game.Router.islandPage.continueBtn.SceneObject.IsActiveInScene && bar.SceneObject.IsActiveInScene)
                counted.Add(bar.AmountCounter.Value);
            if (bar.AmountCounter.IsFull)
                said.Add(bar.words.Text);
            return false;
        });
        Assert.True(isFinished);
        Assert.Equal(counted.Order(), counted);
        Assert.DoesNotContain(said, words => words.Contains("to go", StringComparison.Ordinal));
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.RunUntil(() => bar.SceneObject.IsActiveInScene);
    }

    /// <summary>With a single present, the list of presents has no buttons to the next and the last one.</summary>
    [Fact]
    public void LeadToTheOnlyPresentOfTheContent()
    {
        using var game = new PlayedBoard(
            player => player.Level = 4, at: "2026-02-04T19:00:00Z", events: [],
            content: new() { ["title-data"] = """
                { "json": { "unlock_config": { "unlocks": [
                    { "level": 5, "unlockId": 9, "popupText": "Steps", "prizeBundleId": "unlock_steps_20" }
                ] } } }
                """ });
        game.Click(game.Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        game.Run(2f);
        game.Click(game.Router.Find<UnlockProgress>("unlockBar")!);
        game.RunUntil(() => game.Router.popUps.FindShown<UnlockScrollPopup>() != null);
        game.Run(2f);
        MilestoneBar stop = Assert.Single(game.Router.popUps.FindShown<UnlockScrollPopup>()!.progressBar.milestones);
        Assert.InRange(stop.milestonePrizeHolder.AnchorMin.X, 0f, 1f);
    }
}
