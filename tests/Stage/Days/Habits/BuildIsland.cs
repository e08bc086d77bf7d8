using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Repairs and builds whatever the player can afford, and goes on to the next island.</summary>
internal sealed class BuildIsland : IHabit
{
    /// <summary>How often to look for the next building's panel, which takes a moment to open.</summary>
    private const int LOOKS = 10;

    /// <summary>Buildings that take longer aren't waited for.</summary>
    private const int SECONDS_TO_WATCH = 60;

    private int looks;

    /// <summary>
    /// The player's coins when the island last offered nothing that they could pay. Without this, an expensive repair would be tried again
    /// and again.
    /// </summary>
    private long coinsInVain = -1;

    public int Place => 50;

    public string? Act(SimulatedPlayer player)
    {
        Router router = player.Router;
        MenuTab island = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!, board = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        if (router.islandsMap.SceneObject.IsActiveInScene)
        {
            player.Game.RunUntil(() => !router.islandsMap.SceneObject.IsActiveInScene, 60f);
            return "the way to the next island";
        }

        if (!island.IsSelected())
        {
            if (!HasOccasion(player) || player.Player.GetCoins() == coinsInVain)
                return null;

            looks = 0;

            player.Press(island);
            return "a look at the island";
        }

        if (FindButton(router.islandPage) is { } button)
        {
            looks = 0;
            player.Press(button);
            return "a building";
        }

        bool isGrowing = router.islandPage.currentIsland is not { AllItemsReady: false } shown || shown.Items.Any(item => item.isBuilding);
        bool isSlow = player.Player.island!.PlayerIslandItems.Any(building => building.RemainingBuildTime > SECONDS_TO_WATCH);
        if (!isSlow && (isGrowing || (HasOccasion(player) && looks++ < LOOKS)))
        {
            player.Game.Run(1f);
            return "a look at what grows";
        }

        coinsInVain = player.Player.GetCoins();
        player.Press(board);
        return "the way back to the board";
    }

    private static bool HasOccasion(SimulatedPlayer player) => player.HasIslandsAhead
        && (player.Managers.Islands.AvailableItems > 0 || player.Router.islandPage.currentIsland is { } island
            && (island.AllItemsReady || island.Items.Any(item => item is { isBroken: true, isAvailableForFix: true })));

    private static Component? FindButton(IslandPage page)
    {
        IslandItem? selected = page.itemPopUp.currentSelectedItem;
        return new (Component Button, bool IsPaid)[]
        {
            (page.continueBtn, true),
            (page.buildAllButton.button, true),
            (page.itemPopUp.repairButton, selected is { isAvailableForFix: true }),
            (page.itemPopUp.buyButton, selected is { isAvailable: true }),
        }.FirstOrDefault(offer => offer.IsPaid && offer.Button.SceneObject.IsActiveInScene
            && offer.Button is not Button { IsInteractable: false }).Button;
    }
}
