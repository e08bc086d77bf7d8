using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Popups that lead the player to the island or away from it.</summary>
public sealed partial class IslandsManager
{
    private const string INSUFFICIENT_POPUP_ID = "insufficientFunds", INSUFFICIENT_GEMS_POPUP_ID = "insufficientGems";
    private const string BUILD_REMINDER_POPUP_ID = "buildReminderPopup";

    /// <summary>Tells the player that their coins pay for the rest of the island. The island's tab is highlighted until they open it.</summary>
    public async Task<PopUp?> RenderIslandBuildPopupOnEvent()
    {
        SendEvent("build_reminder_tooltip");
        if (await router.popUps.FindAsync(BUILD_REMINDER_POPUP_ID) is not { } popup)
            return null;

        MenuTab tab = Tab;
        tab.ShowSpecialBadge();
        tab.OnTabSelected.Add(IslandPageSelected);
        return popup.WhileOpen(popup.OnActionButtonClicked, () => tab.Select(dummyClick: true));

        void IslandPageSelected()
        {
            tab.OnTabSelected.Remove(IslandPageSelected);
            tab.HideSpecialBadge();
            if (popup.SceneObject.IsActive)
                popup.Deactivate(0f);
        }
    }

    /// <summary>Whether the player is going to the board to win the missing coins.</summary>
    public bool IsLeavingForBoard { get; private set; }

    public Task<PopUp?> RenderMissingCoins(long missing)
    {
        SendEvent("view_store_redirect", extraProperties: new() { ["store_section"] = "coins" });
        return RenderMissing(INSUFFICIENT_POPUP_ID, missing, EventType.OutOfCoins);
    }

    public Task<PopUp?> RenderMissingGems(long missing)
    {
        SendEvent("view_store_redirect", extraProperties: new() { ["store_section"] = "gems" });
        return RenderMissing(INSUFFICIENT_GEMS_POPUP_ID, missing, EventType.OutOfGems);
    }

    private async Task<PopUp?> RenderMissing(string popupId, long missing, EventType moment)
    {
        if (await router.popUps.FindAsync(popupId) is not InsufficientFundsPopUp popup)
            return null;

        bool canLeave = router.transitions.IsGameSceneActive();
        popup.Render(missing, canLeave);
        return canLeave ? popup.WhileOpen(popup.OnOkClick, () => GoToBoard(moment)) : popup;
    }

    /// <summary>The tabs take no presses while the chain of popups runs.</summary>
    private void GoToBoard(EventType moment)
    {
        IsLeavingForBoard = true;
        router.popUps.ContinueWithAfterEvent(moment, () => LeaveForBoard().Forget("Leading to the board after a shortage"));
    }

    private async Task LeaveForBoard()
    {
        IsLeavingForBoard = false;
        await router.popUps.CloseAllOpenPopups();
        if (router.mainMenu.IsOpen)
            router.mainMenu.MenuTrigger();
        router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true);
    }
}
