using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Duels begin and end by themselves on the board, and ask something then.</summary>
internal static class DuelPresses
{
    /// <summary>What somebody presses who has other plans; nothing while no duel asks.</summary>
    /// <param name="goesOn">She wants the next duel instead.</param>
    public static Button? FindDuelPress(this Managers managers, bool goesOn = false)
    {
        DuelBadgePanel panel = managers.Features.Get<DuelEventsManager>().Panel;
        return new[] { panel.continueButton, goesOn ? panel.restDeclineButton : panel.restAcceptButton, panel.restoreDeclineButton }
            .FirstOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
    }

    /// <summary>The popup that the player sees. A ceremony's own has nothing to press.</summary>
    public static PopUp? FindFront(this Router router) =>
        router.popUps.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActiveInScene && popup is not DuelForceCeremonyPopup);
}
