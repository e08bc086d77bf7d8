using Kestrane.Ombrix;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Popups that lead to the island, and away from it.</summary>
public sealed partial class IslandsManager
{
    private const string INSUFFICIENT_POPUP_ID = "insufficientFunds";
    private const string BUILD_REMINDER_POPUP_ID = "buildReminderPopup";

    /// <summary>There are coins enough for the rest of the island. The tab calls until the player is there.</summary>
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

    /// <summary>The player has chosen to win the coins that are missing.</summary>
    public bool IsLeavingForBoard { get; private set; }

    public async Task<PopUp?> RenderMissingCoins(long missing)
    {
        if (await router.popUps.FindAsync(INSUFFICIENT_POPUP_ID) is not InsufficientFundsPopUp popup)
            return null;

        popup.Render(missing);
        SendEvent("view_store_redirect", extraProperties: new() { ["store_section"] = "coins" });
        popup.OnOkClick -= GoToBoard;
        popup.OnOkClick += GoToBoard;
        return popup;
    }

    /// <summary>As long as the popup's chain runs, the tabs take no presses.</summary>
    private void GoToBoard()
    {
        IsLeavingForBoard = true;
        router.popUps.ContinueWithAfterEvent(EventType.OutOfCoins, () =>
        {
            IsLeavingForBoard = false;
            router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true);
        });
    }
}
