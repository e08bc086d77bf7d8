using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The board tells players when they can build, and the island sends them back when they lack coins.</summary>
public sealed class CoinsForTheIslandShould
{
    /// <summary>The reminder comes after a turn that has brought nothing more important, and only once.</summary>
    [Fact]
    public void CallThePlayerToTheIslandWhenTheyAreEnough()
    {
        using var game = new PlayedBoard(player => player.Balances["CN"] = 10_000_000);
        PopUp? reminder = null;
        for (int turn = 0; turn < 12 && reminder == null; turn++)
        {
            game.Build();
            game.Run(1f);
            reminder = game.Router.popUps.OpenPopups.FirstOrDefault(popup => popup.id == "buildReminderPopup");
        }

        game.Click(reminder!.actionButton!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);
        Assert.Equal("island", game.Router.menuTabs.GetCurrentTab()!.id);
        Assert.Empty(game.Router.popUps.OpenPopups);
    }

    [Fact]
    public void SendThePlayerToTheBoardWhenTheyAreMissing()
    {
        using var game = new PlayedBoard(player => player.Balances["CN"] = 100);
        game.Click(game.Router.menuTabs.GetTab("island")!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);

        game.Click(game.Router.islandPage.itemPopUp.buyButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [InsufficientFundsPopUp { SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        var popup = (InsufficientFundsPopUp)game.Router.popUps.OpenPopups[0];
        Assert.Equal("6,200", popup.amount.Text);
        Assert.Equal("coins", game.Events.Single(sent => sent["event"] == "view_store_redirect")["store_section"]);
        game.Click(popup.Okbutton);

        game.RunUntil(() => game.Router.menuTabs.GetCurrentTab()!.id == "game");
        Assert.Equal(100, game.Player.GetCoins());
    }
}
