using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The road between the coins of the board and the buildings of the island.</summary>
public sealed class CoinsForTheIslandShould
{
    /// <summary>After a turn that has found nothing more important, and once.</summary>
    [Fact]
    public void CallThePlayerOnceTheyAreEnough()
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
    public void BeWonOnTheBoardWhenTheyAreMissing()
    {
        using var game = new PlayedBoard(player => player.Balances["CN"] = 100);
        game.Click(game.Router.menuTabs.GetTab("island")!);
        game.RunUntil(() => game.Router.islandPage.itemPopUp.currentSelectedItem != null);
        game.Run(0.5f);

        game.Click(game.Router.islandPage.itemPopUp.buyButton);
        game.RunUntil(() => game.Router.popUps.OpenPopups is [InsufficientFundsPopUp { SceneObject.IsActiveInScene: true }]);
        game.Run(0.5f);
        var popup = (InsufficientFundsPopUp)game.Router.popUps.OpenPopups[0];
        Assert.Equal("5,100", popup.amount.Text);
        Assert.Equal("coins", game.Events.Single(sent => sent["event"] == "view_store_redirect")["store_section"]);
        game.Click(popup.Okbutton);

        game.RunUntil(() => game.Router.menuTabs.GetCurrentTab()!.id == "game");
        Assert.Equal(100, game.Player.GetCoins());
    }
}
