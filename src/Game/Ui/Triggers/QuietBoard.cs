using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows when the player is on the board with nothing else open, so that a popup may open by itself.</summary>
internal sealed class QuietBoard(Player player, LiteModeManager liteMode, UiEventManager uiEvents) : IFeature
{
    private Router? router;

    public bool IsQuiet =>
        router.Exists() && !uiEvents.IsBlocked && router.IsQuiet
        && router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME && !liteMode.IsLiteModeActive && !player.IsInTutorial;

    public void OnSceneLoaded(Router router) => this.router = router;
}
