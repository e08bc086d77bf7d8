using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Presses whatever the popup in front offers, as somebody does who only wants to get on.</summary>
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

    /// <summary>Also while the next one is on its way, and the board takes no presses.</summary>
    private static bool HasNews(SimulatedPlayer player) =>
        (player.Managers.UiEvents.IsBlocked && !player.Board.IsTurnInProgress) || player.Board.IsGrantingGaeInProgress
        || player.Router.popUps.HasEventsInStack() || player.Router.popUps.OpenPopupsAmount > 0 || FindButton(player) != null;

    /// <summary>The board stays blocked, and whatever has just gone by itself there, she can play on.</summary>
    private static bool IsAtAnEvent(SimulatedPlayer player) =>
        !player.Router.transitions.IsGameSceneActive() && player.Router.popUps.OpenPopupsAmount == 0;

    /// <summary>What gets on. Nothing where no popup is, and while one comes or goes.</summary>
    public static Button? FindButton(SimulatedPlayer player) =>
        (player.Game.Host.Scenes.Find<ConnectionLostPopup>() ?? player.Router.FindFront())?.FindPress();
}
