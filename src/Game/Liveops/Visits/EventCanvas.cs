namespace Kestrane.Ombrix;

/// <summary>All that can be pressed in an event's own scene. It lies below the game's popups, and has a queue of its own.</summary>
public abstract class EventCanvas : Component, INavigateable, IShowsPictures
{
    private const string ENDED_POPUP_ID = "eventEndedPopup";

    [SceneData] internal Popups popUps = null!;

    /// <summary>While it takes no presses, the back key does nothing either.</summary>
    [SceneData] internal CanvasGroup controls = null!;

    /// <summary>The player wants to leave, by the button or the back key.</summary>
    public readonly SceneEvent OnBackClicked = new();

    /// <summary>The world behind it belongs to it.</summary>
    bool IShowsPictures.HasWholeScene => true;

    /// <summary>Fills a note that several events have: it wears the colour of the present one.</summary>
    /// <param name="answer">What its button says, unless that is always the same.</param>
    internal static Task Fill(PopUp note, string dye, string picture, string words, string? answer = null)
    {
        note.Dye(dye);
        return note.Render([new() { ["id"] = "popup_image", ["image_address"] = picture }], words, answer, timer: null);
    }

    /// <summary>The same over the scene, see <see cref="Ask(PopUp)"/>.</summary>
    internal async Task<bool> Ask(string id, string dye, string picture, string words, string? answer = null)
    {
        PopUp note = await popUps.FindOrThrow<PopUp>(id);
        await Fill(note, dye, picture, words, answer);
        return await Ask(note);
    }

    /// <summary>The event is over. Ends when the player has read it.</summary>
    internal Task TellEnd(string dye, string picture, bool canPlayOn) => canPlayOn
        ? Ask(ENDED_POPUP_ID, dye, picture, "The event is over, but you can play what you have left.", "Play on")
        : Ask(ENDED_POPUP_ID, dye, picture, "The event is over. All that you have won comes home with you.", "Home");

    /// <summary>Opens a popup over the scene. Ends when it has closed, and answers whether by its cross.</summary>
    internal async Task<bool> Ask(PopUp popup)
    {
        bool isByCross = false;
        void Listen(bool isClosed) => isByCross = isClosed;
        popup.OnDeactivateClose += Listen;
        await popUps.OpenAndBlockUntilDeactivated(popup);
        popup.OnDeactivateClose -= Listen;
        return isByCross;
    }

    public virtual void OnNavigation()
    {
        if (controls.IsInteractable)
            OnBackClicked.Raise();
    }
}
