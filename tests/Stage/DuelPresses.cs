using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Duels begin and end by themselves on the board, and ask something then.</summary>
internal static class DuelPresses
{
    /// <summary>What is to be pressed now; nothing while no duel asks.</summary>
    /// <param name="goesOn">The player wants another one.</param>
    public static Button? FindDuelPress(this Managers managers, bool goesOn)
    {
        DuelBadgePanel panel = managers.Features.Get<DuelEventsManager>().Panel;
        Button start = goesOn || !panel.startButton.SceneObject.IsActiveInScene ? panel.startButton : panel.closeButton;
        return new[] { panel.continueButton, start, goesOn ? panel.restDeclineButton : panel.restAcceptButton, panel.restoreDeclineButton }
            .FirstOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
    }
}
