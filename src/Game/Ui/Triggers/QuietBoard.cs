using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows when the player has nothing else before her than the board, so that something may speak up by itself.</summary>
internal sealed class QuietBoard(Player player, LiteModeManager liteMode, UiEventManager uiEvents) : IFeature
{
    private Router? router;

    public bool IsQuiet =>
        router.Exists() && !uiEvents.IsBlocked && router.transitions.IsGameSceneActive() && router.popUps.IsQuiet
        && router.menuTabs.GetCurrentTab()?.id == MenuTabConstants.GAME_TAB_NAME && !liteMode.IsLiteModeActive && !player.IsInTutorial;

    public void OnSceneLoaded(Router router) => this.router = router;
}
