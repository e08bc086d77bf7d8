using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Presses the button that leads on in the front popup.</summary>
internal sealed class CloseNews : IHabit
{
    public int Place => 10;

    public string? Act(SimulatedPlayer player)
    {
        if (!HasNews(player))
            return null;

        player.Game.RunUntil(() => !HasNews(player) || FindButton(player) != null || FightDuels.IsInCeremony(player) || IsAtAnEvent(player), 60f);
        if (FindButton(player) is { } button)
            player.Press(button);
        return "a popup";
    }

    /// <summary>
    /// Whether the player has to wait for a popup or answer one. True also while the next popup is about to open and the board is blocked.
    /// During a raid, popups may wait for the end of the turn, which the player has to finish first.
    /// </summary>
    private static bool HasNews(SimulatedPlayer player) =>
        (player.Managers.UiEvents.IsBlocked && !player.Board.IsTurnInProgress) || player.Board.IsGrantingGaeInProgress
        || (player.Router.popUps.HasEventsInStack() && !PlayRaids.IsAway(player))
        || player.Router.popUps.OpenPopupsAmount > 0 || FindButton(player) != null;

    /// <summary>Whether the player is in an event's scene. The board stays blocked there, but the player can play the event.</summary>
    private static bool IsAtAnEvent(SimulatedPlayer player) =>
        !player.Router.transitions.IsGameSceneActive() && player.Router.popUps.OpenPopupsAmount == 0;

    /// <summary>
    /// The button that leads on; null without a popup, and while one opens or closes. From a page on which the player is before the last popup, it
    /// is the way back.
    /// </summary>
    public static Button? FindButton(SimulatedPlayer player) =>
        (player.Game.Host.Scenes.Find<ConnectionLostPopup>() ?? player.Router.FindFront()) is { } popup ? popup.FindPress()
        : player.Router.HoldsPopups(player.Managers.UiEvents) ? player.Router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.clickButton : null;
}
