using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Starts each duel for which there is time and energy, and sometimes pays to save a streak.</summary>
internal sealed class FightDuels : IHabit
{
    private const int STEPS_FOR_ANOTHER = 30;
    private static readonly TimeSpan timeForAnother = TimeSpan.FromMinutes(4), betweenLooks = TimeSpan.FromMinutes(1);

    private DateTimeOffset nextLook;

    /// <summary>Comes before the habits that close popups, because the duel's prize lies over its ceremony.</summary>
    public int Place => 4;

    /// <summary>Whether the duel's ceremony is running. It asks questions that other habits can't answer.</summary>
    public static bool IsInCeremony(SimulatedPlayer player) =>
        player.Managers.Features.Get<DuelEventsManager>().View is { IsCeremonyRunning: true };

    public string? Act(SimulatedPlayer player)
    {
        DuelEventsManager duels = player.Managers.Features.Get<DuelEventsManager>();
        if (duels.View is not { } view)
            return null;

        bool hasTime = player.Now + timeForAnother < player.EndOfVisit && player.Player.GetSteps() >= STEPS_FOR_ANOTHER;
        if (view.IsCeremonyRunning)
        {
            if (FindButton(player, duels.Panel, hasTime) is { } button)
                player.Press(button);
            else
                player.Game.Run(0.5f);
            return "a duel's ceremony";
        }

        if (!hasTime || player.Now < nextLook || !DuelUtils.IsAwaitingNextDuel(view.StateType) || player.Managers.UiEvents.IsBlocked
            || player.Router.FindFront() != null || !HeadlessGame.CanClick(duels.ShownBadge))
            return null;

        nextLook = player.Now + betweenLooks;
        player.Press(duels.ShownBadge);
        return "a new duel";
    }

    private static Button? FindButton(SimulatedPlayer player, DuelBadgePanel panel, bool hasTime)
    {
        if (player.Router.FindFront() is { } front)
            return front.FindPress();

        Button save = panel.restoreAcceptButton.button;
        return save.SceneObject.IsActiveInScene && save.IsInteractable && player.Player.GetGems() >= 20 && player.Luck.Next(2) == 0
            ? save : player.Managers.FindDuelPress(goesOn: hasTime);
    }
}
