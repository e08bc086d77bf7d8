using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PopupPresses
{
    /// <summary>The first visible popup. Events' scenes have queues of their own.</summary>
    public static PopUp? FindShown(this Popups popups) => popups.FindShown<PopUp>();

    public static T? FindShown<T>(this Popups popups) where T : PopUp =>
        popups.OpenPopups.OfType<T>().FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);

    /// <summary>The popup over all others. A duel's ceremony is left out, as it has no buttons.</summary>
    public static PopUp? FindFront(this Router router) =>
        router.popUps.OpenPopups.Where(popup => popup.SceneObject.IsActiveInScene && popup is not DuelForceCeremonyPopup)
            .MaxBy(popup => popup.Transform.SiblingIndex);

    /// <summary>The button that leads on, which is a popup's last one. A pack of cards has to be torn open first.</summary>
    public static Button? FindPress(this PopUp popup) => popup is CardsRevealPopup cards
        ? new[] { cards.nextButton, cards.SceneObject.GetAllBelow<Pack>().FirstOrDefault()?.touch }
            .FirstOrDefault(button => button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))
        : popup.FindLastButton();

    /// <summary>The button that closes the popup. Some have no cross, but a button that says what comes next.</summary>
    public static Button? FindWayOut(this PopUp popup) => popup.close.Exists() ? popup.close : popup.FindLastButton();

    public static Button? FindLastButton(this Component view) =>
        view.SceneObject.GetAllBelow<Button>().LastOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
}
