using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>What whoever plays sees of popups, and presses there.</summary>
internal static class PopupPresses
{
    /// <summary>The first one that is seen. Events' scenes have popups of their own.</summary>
    public static PopUp? FindShown(this Popups popups) => popups.FindShown<PopUp>();

    public static T? FindShown<T>(this Popups popups) where T : PopUp =>
        popups.OpenPopups.OfType<T>().FirstOrDefault(popup => popup.SceneObject.IsActiveInScene);

    /// <summary>The popup that lies over all others. A duel's ceremony has its own, with nothing to press.</summary>
    public static PopUp? FindFront(this Router router) =>
        router.popUps.OpenPopups.Where(popup => popup.SceneObject.IsActiveInScene && popup is not DuelForceCeremonyPopup)
            .MaxBy(popup => popup.Transform.SiblingIndex);

    /// <summary>What gets on: the last button. A pack is torn open first; after that the cards lie under the button that goes on.</summary>
    public static Button? FindPress(this PopUp popup) => popup is CardsRevealPopup cards
        ? new[] { cards.nextButton, cards.SceneObject.GetAllBelow<Pack>().FirstOrDefault()?.touch }
            .FirstOrDefault(button => button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button))
        : popup.FindLastButton();

    public static Button? FindLastButton(this Component view) =>
        view.SceneObject.GetAllBelow<Button>().LastOrDefault(button => button.SceneObject.IsActiveInScene && button.IsInteractable);
}
