using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Decides which controls of the main screen take presses: none while something runs that must not be interrupted, and only the island's
/// tab while the game reminds the player to build.
/// </summary>
public sealed class MenuManager : IDisposable
{
    private const string BUILD_REMINDER_POPUP_ID = "buildReminderPopup";

    private readonly Player player;
    private readonly UiEventManager uiEvents;
    private Router router = null!;
    private IGamePlayManager gamePlayManager = null!;
    private bool isReminding;

    public MenuManager(Player player, UiEventManager uiEvents)
    {
        this.player = player;
        this.uiEvents = uiEvents;
        uiEvents.OnSetInteractable += OnSetInteractable;
    }

    public void OnSceneLoaded(Router router, IGamePlayManager board)
    {
        this.router = router;
        gamePlayManager = board;
        router.popUps.OnPopupOpensBeforeDelay += PopupOpens;
        router.popUps.OnPopupOpens += AllowBuild;
        router.popUps.OnPopNavigateable += PopupCloses;
        router.menuTabs.OnTabSelected.Add(OnTabSelected);
        router.buildButton.OnAutoPlayOff.Add(HoldBuildButtonBack);
        board.OnTurnEnded.Add(SetButtonsInteractable);
    }

    public void Dispose() => uiEvents.OnSetInteractable -= OnSetInteractable;

    private void OnSetInteractable(bool isInteractable)
    {
        if (!router.Exists())
            return;

        if (!isInteractable)
            SetButtons(isInteractable: false);
        else if (gamePlayManager.IsTurnInProgress)
            router.buildButton.isInteractable = true;
        else
            SetButtonsInteractable();
    }

    private void OnTabSelected(MenuTab tab) =>
        router.buildButton.isInteractable = tab.id == MenuTabConstants.GAME_TAB_NAME && !isReminding && !uiEvents.IsBlocked;

    /// <summary>The button was enabled to stop auto-play. Until the running turn ends, another press would be lost.</summary>
    private void HoldBuildButtonBack()
    {
        if (gamePlayManager.IsTurnInProgress)
            router.buildButton.isInteractable = false;
    }

    private void PopupOpens(string popupId)
    {
        if (popupId != BUILD_REMINDER_POPUP_ID)
            return;

        isReminding = true;
        SetButtons(isInteractable: false);
    }

    private void AllowBuild(string popupId)
    {
        if (popupId == BUILD_REMINDER_POPUP_ID)
            router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)?.SetInteractable(true);
    }

    private void PopupCloses(INavigateable closed)
    {
        if (closed is not PopUp { id: BUILD_REMINDER_POPUP_ID })
            return;

        isReminding = false;
        SetButtonsInteractable();
    }

    /// <summary>Enables the controls, unless something else still blocks them, which then enables them when it ends.</summary>
    private void SetButtonsInteractable()
    {
        if (!isReminding && !uiEvents.IsBlocked && !gamePlayManager.IsTurnInProgress)
            SetButtons(isInteractable: true);
    }

    private void SetButtons(bool isInteractable)
    {
        // During auto-play, the player stops it with this button.
        MenuTab board = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        router.buildButton.isInteractable = board.IsSelected() && (isInteractable || router.buildButton.IsAutoPlayOn);

        if (isInteractable && player.IsInTutorial)
            board.SetInteractable(true);
        else
        {
            router.menuTabs.SetInteractable(isInteractable);
            router.topPanel.SetInteractable(isInteractable && !player.IsInLiteMode);
        }

        router.mainMenu.SetInteractable(isInteractable || router.autoPlayBar.IsActive);
        router.betButton.SetInteractable(isInteractable);
        router.autoPlayBar.SetInteractable(isInteractable);
        router.exitLiteModeBadge.SetInteractable(isInteractable);
        router.facebookBadge.SetInteractable(isInteractable || router.buildButton.IsAutoPlayOn);
    }
}
