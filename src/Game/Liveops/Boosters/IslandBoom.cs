using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The booster that lowers the costs of building and repairing for a while. The island's tab shows its time.</summary>
internal sealed class IslandBoom(IslandsManager islands, Player player, GameHost host) : IFeature, IGameBooster
{
    private MenuTab tab = null!;

    public string BoosterName => BoosterIds.IslandBoom;

    public void OnSceneLoaded(Router router) => tab = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;

    public void ActivateBooster(GameBoosterDataWrapper data)
    {
        Dictionary<string, object?> booster = data.ConvertToDictionary(player.ServerTime, BoosterName);
        islands.SetDiscount((float)booster["discount"]!);
        tab.StartTimerOnTabButton(
            MenuTabConstants.BOOM_TIMER, host.Clock.Provider.GetLocalNow().DateTime.AddSeconds((int)booster["seconds_remaining"]!), null);
    }

    public void DeactivateBooster()
    {
        islands.SetDiscount(0f);
        tab.StopTimerOnTabButton(MenuTabConstants.BOOM_TIMER);
    }
}
