using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The whole game, with the page of the island in front.</summary>
internal sealed class PlayedIsland : StartedGame
{
    private readonly StartedServer server;

    /// <param name="port">Where the game finds the server.</param>
    public PlayedIsland(StartedServer server, int port)
        : base(new UriBuilder(server.Address) { Port = port }.Uri, server.Key, server.PlayerFolder) => this.server = server;

    public Router Router => Find<Router>();
    public IslandPage Page => Router.islandPage;
    public IReadOnlyList<Ombrix.IslandItem> Items => Page.currentIsland!.Items;

    public void Enter()
    {
        Start();
        RunToBoard();
        Run(1f);
        Click(Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!);
        RunUntil(() => Page.currentIsland != null);
        Run(1f);
    }

    public void Give(long coins)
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

    /// <summary>Takes what the finished island gives.</summary>
    public void CollectReward()
    {
        RunUntil(() => Router.popUps.OpenPopups is [RewardClaimPopup { SceneObject.IsActiveInScene: true }, ..]);
        Run(1.5f);
        Click(((RewardClaimPopup)Router.popUps.OpenPopups[0]).claim);

        // What the next level brings.
        RunUntil(() => Router.popUps.OpenPopups is [UnlockFeaturePopup { SceneObject.IsActiveInScene: true }, ..]);
        Run(0.5f);
        Click(Router.popUps.OpenPopups[0].actionButton!);
        Run(2f);
    }

    /// <summary>Presses whatever asks to be pressed, as somebody does who only wants to get on.</summary>
    public void PressOnUntil(Func<bool> goal)
    {
        RunUntil(() =>
        {
            if (goal())
                return true;

            if (FindNext() is { } next)
            {
                // What has just appeared is still on its way in, and may not be meant for long.
                Run(0.4f);
                if (!goal() && FindNext() == next && CanClick(next))
                    Click(next);
            }

            return goal();
        }, seconds: 90f);
    }

    private Component? FindNext()
    {
        if ((Host.Scenes.Find<ConnectionLostPopup>() ?? Router.popUps.FindShown()) is { } popup)
            return popup.FindLastButton();
        if (Router.islandsMap.SceneObject.IsActiveInScene)
            return null;

        MenuTab tab = Router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        return !tab.IsSelected() ? tab : new Component[]
        {
            Page.continueBtn, Page.itemPopUp.repairButton, Page.buildAllButton.button, Page.itemPopUp.buyButton
        }.FirstOrDefault(IsOffered);
    }

    private static bool IsOffered(Component button) =>
        button.SceneObject.IsActiveInScene && (button as Button ?? button.SceneObject.Get<Button>())?.IsInteractable != false;

    /// <summary>Fails when the game has or shows other amounts than the server.</summary>
    public void AssertEqualBooks()
    {
        RunUntilIdle();

        Dictionary<string, long> stored = server.Look(Player.GetPlayFabId(), player => player.Balances.All());
        Assert.Equal(stored, Player.virtualCurrency);
        Assert.Equal(
            (stored["CN"], stored["XP"], stored["ST"]),
            ((long)Router.topPanel.coins.Value, (long)Router.topPanel.stars.Value, (long)Router.steps.Value));
    }
}
