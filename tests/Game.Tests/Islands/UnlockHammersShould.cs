using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The bar on the island, with a hammer for each building that stands.</summary>
public sealed class UnlockHammersShould
{
    [Fact]
    public void GoAsSoonAsTheirBuildingBreaks()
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
}
