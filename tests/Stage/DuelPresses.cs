using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Finds the buttons of duels, which start and end by themselves on the board.</summary>
internal static class DuelPresses
{
    /// <summary>Returns the button that the duel is waiting for; null if there is none.</summary>
    /// <param name="goesOn">Whether the player wants another duel.</param>
    public static Button? FindDuelPress(this Managers managers, bool goesOn)
    {
        DuelBadgePanel panel = managers.Features.Get<DuelEventsManager>().Panel;
        Button start = goesOn || !panel.startButton.SceneObject.IsActiveInScene ? panel.startButton : panel.closeButton;
        return new[] { panel.continueButton, start, goesOn ? panel.restDeclineButton : panel.restAcceptButton, panel.restoreDeclineButton }
            .FirstOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
    }
}
