using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Leads through the popups of new cards.</summary>
internal static class NewCards
{
    /// <summary>What goes on now: the button over the cards, or the pack that is to be torn open.</summary>
    public static Button? FindPress(this CardsRevealPopup popup) =>
        new[] { popup.nextButton, popup.SceneObject.GetAllBelow<Pack>().FirstOrDefault()?.touch }
            .FirstOrDefault(button => button.Exists() && button.SceneObject.IsActiveInScene && HeadlessGame.CanClick(button));
}
