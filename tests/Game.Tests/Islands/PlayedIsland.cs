using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Islands;

/// <summary>The whole game, with the page of the island in front.</summary>
internal sealed class PlayedIsland(StartedServer server, string folder) : StartedGame(server, folder)
{
    public Router Router => Find<Router>();
    public IslandPage Page => Router.islandPage;

    public void Enter()
    {
        Start();
        RunToBoard();
        Run(1f);
        Click(Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        RunUntil(() => Page.currentIsland != null);
        Run(1f);
    }

    public void Give(StartedServer server, long coins)
    {
        server.Change(Player.GetPlayFabId(), player => player.Balances["CN"] = coins);
        this.Await(Player.LoadVirtualCurrencies());
        Player.GiveCoins(0);
        Router.topPanel.Init(Player.virtualCurrency);
    }

    /// <summary>Buys what the panel offers.</summary>
    public void Buy()
    {
        RunUntil(() => Page.itemPopUp.currentSelectedItem != null);
        Run(0.5f);
        Click(Page.itemPopUp.buyButton);
    }

    public void AssertEqualBooks(StartedServer server)
    {
        RunUntilIdle();
        Dictionary<string, long> stored = server.Look(Player.GetPlayFabId(), player => player.Balances.All());
        Assert.Equal(stored, Player.virtualCurrency);
        Assert.Equal(stored["CN"], (long)Router.topPanel.coins.Value);
    }
}
