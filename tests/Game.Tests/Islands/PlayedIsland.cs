using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.Islands;

/// <summary>The whole game, with the island's page open.</summary>
internal sealed class PlayedIsland : StartedGame
{
    /// <summary>After a change of level, the first popup opens within this time.</summary>
    private const double SECONDS_TO_ARRIVE = 4d;

    private readonly StartedServer server;

    /// <param name="port">The server's port, or that of a proxy before it.</param>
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

    public void Buy()
    {
        RunUntil(() => Page.itemPopUp.currentSelectedItem != null);
        Run(0.5f);
        Click(Page.itemPopUp.buyButton);
    }

    public void CollectReward()
    {
        RunUntil(() => Router.popUps.OpenPopups is [RewardClaimPopup { SceneObject.IsActiveInScene: true }, ..]);
        Run(1.5f);
        Click(((RewardClaimPopup)Router.popUps.OpenPopups[0]).claim);

        // The next level unlocks a feature, which is announced in a popup.
        RunUntil(() => Router.popUps.OpenPopups is [UnlockFeaturePopup { SceneObject.IsActiveInScene: true }, ..]);
        Run(0.5f);
        Click(Router.popUps.OpenPopups[0].actionButton!);
        Run(2f);
    }

    /// <summary>Presses every button that comes up, like a player who doesn't read.</summary>
    public void PressOnUntil(Func<bool> goal)
    {
        RunUntil(() =>
        {
            if (goal())
                return true;

            if (FindNext() is { } next)
            {
                // A button that has just appeared is still moving, and may disappear soon.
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
            return popup.FindPress();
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

    /// <summary>Fails when the balances in the game, on the screen and on the server differ. Popups of a new level are answered before.</summary>
    public void AssertEqualBooks()
    {
        double quietSince = Host.Clock.RealTime;
        RunUntil(() =>
        {
            if (Router.popUps.FindShown()?.FindPress() is { } next)
            {
                Run(0.5f);
                if (CanClick(next))
                    Click(next);
                quietSince = Host.Clock.RealTime;
            }

            return Host.Clock.RealTime - quietSince > SECONDS_TO_ARRIVE;
        });
        RunUntilIdle();

        Dictionary<string, long> stored = server.Look(Player.GetPlayFabId(), player => player.Balances.All());
        Assert.Equal(stored, Player.virtualCurrency);
        Assert.Equal(
            (stored["CN"], stored["XP"], stored["ST"]),
            ((long)Router.topPanel.coins.Value, (long)Router.topPanel.stars.Value, (long)Router.steps.Value));
    }
}
