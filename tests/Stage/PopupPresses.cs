using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

internal static class PopupPresses
{
    /// <summary>Returns the first visible popup. The scenes of events have their own popups.</summary>
    public static PopUp? FindShown(this Popups popups) => popups.FindShown<PopUp>();

    public static T? FindShown<T>(this Popups popups) where T : PopUp =>
        popups.OpenPopups.OfType<T>().FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);

    /// <summary>Returns the popup in front of all others. The ceremony of a duel is left out, because it has no buttons.</summary>
    public static PopUp? FindFront(this Router router) =>
        router.popUps.OpenPopups.Where(popup => popup.SceneObject.IsActiveInScene && popup is not DuelForceCeremonyPopup)
            .MaxBy(popup => popup.Transform.SiblingIndex);

    /// <summary>A popup of the start has led the player to a page. The others wait until they are back on the board, and block nothing.</summary>
    public static bool HoldsPopups(this Router router, UiEventManager uiEvents) =>
        router.popUps.HasEventInStack(TriggerEventsManager.EventType.AppLoad) && !uiEvents.IsBlocked;

    /// <summary>
    /// Returns the button that continues, which is the popup's last one, except where that explains an event. A pack of cards must be torn
    /// open first.
    /// </summary>
    public static Button? FindPress(this PopUp popup) => popup switch
    {
        CardsRevealPopup cards => new[] { cards.nextButton, cards.SceneObject.GetAllBelow<Pack>().FirstOrDefault()?.touch }
            .FirstOrDefault(button => button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button)),
        GaePopup { info: not null, play: { IsInteractable: true, SceneObject.IsActiveInScene: true } play } => play,
        _ => popup.FindLastButton(),
    };

    /// <summary>Returns the button that closes the popup. Popups without a cross have another button for it.</summary>
    public static Button? FindWayOut(this PopUp popup) => popup.close.Exists() ? popup.close : popup.FindLastButton();

    public static Button? FindLastButton(this Component view) =>
        view.SceneObject.GetAllBelow<Button>().LastOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
}
