namespace Kestrane.Ombrix;

/// <summary>The controls of an event's own scene. They lie below the game's popups, and have their own popup queue.</summary>
public abstract class EventCanvas : Component, INavigateable, IShowsPictures
{
    private const string ENDED_POPUP_ID = "eventEndedPopup", LEAVE_POPUP_ID = "eventLeavePopup", EMPTY_POPUP_ID = "eventEmptyPopup",
        HIGHEST_BET_POPUP_ID = "highestBetPopup";

    [SceneData] internal Popups popUps = null!;

    /// <summary>While these controls are locked, the back key does nothing either.</summary>
    [SceneData] internal CanvasGroup controls = null!;

    /// <summary>Raised when the player wants to leave, by the button or the back key.</summary>
    public readonly SceneEvent OnBackClicked = new();

    private EarlyExit? earlyExit;

    /// <summary>The cross was pressed during a round. The player leaves when the round has ended.</summary>
    public virtual bool WantsToLeave => earlyExit is { IsAwaited: true };

    /// <summary>The scene behind the canvas shows the event's pictures, too.</summary>
    bool IShowsPictures.HasWholeScene => true;

    /// <summary>Fills a note that several events share, in the colour of this event.</summary>
    /// <param name="answer">The button's label, unless it is always the same.</param>
    internal static Task Fill(PopUp note, string dye, string picture, string words, string? answer = null)
    {
        note.Dye(dye);
        return note.Render([new() { ["id"] = "popup_image", ["image_address"] = picture }], words, answer, timer: null);
    }

    /// <summary>Finds, fills and opens a note over the scene, see <see cref="Ask(PopUp)"/>.</summary>
    internal async Task<bool> Ask(string id, string dye, string picture, string words, string? answer = null)
    {
        PopUp note = await popUps.FindOrThrow<PopUp>(id);
        await Fill(note, dye, picture, words, answer);
        return await Ask(note);
    }

    /// <summary>No other round follows the present one, also if the button is held for it.</summary>
    internal void EndRounds()
    {
        foreach (PlayButton button in SceneObject.GetAllBelow<PlayButton>())
        {
            button.Release(default);
            if (button.IsAutoPlayOn)
                button.SetPlayMode(isAutoOn: false);
        }
    }

    /// <summary>From now on, only popups take presses.</summary>
    internal void Cover() => popUps.Transform.Parent!.Button().Fill(Panels.BEYOND).Transform.SiblingIndex = popUps.Transform.SiblingIndex;

    /// <summary>Tells the player that the event is over. Ends when they have read it.</summary>
    internal Task TellEnd(string dye, string picture, bool canPlayOn) => canPlayOn
        ? Ask(ENDED_POPUP_ID, dye, picture, "The event is over, but you can play what you have left.", "Play on")
        : Ask(ENDED_POPUP_ID, dye, picture, "The event is over. All that you have won comes home with you.", "Home");

    /// <summary>Asks players who could still play whether they want to leave an event that is over. True when they do.</summary>
    internal async Task<bool> AskToLeave(string dye, string picture)
    {
        PopUp question = await popUps.FindOrThrow<PopUp>(LEAVE_POPUP_ID);
        await Fill(question, dye, picture, "The event is over. If you go home now, what you have left to play with is gone.");
        bool isLeaving = false;
        question.WhileOpen(question.OnActionButtonClicked, () => isLeaving = true);
        await Ask(question);
        return isLeaving;
    }

    /// <summary>Tells that nothing is left to play with. False when the player wants to go home.</summary>
    /// <param name="more">The text about where to get more.</param>
    internal Task<bool> TellEmpty(string dye, string picture, string more) => Ask(EMPTY_POPUP_ID, dye, picture, more);

    /// <summary>Tells that the player has too little left for a higher bet.</summary>
    internal async Task TellHighestBet(int bet)
    {
        TextPopup message = await popUps.FindOrThrow<TextPopup>(HIGHEST_BET_POPUP_ID);
        message.Render(Conversion.FormatNumber(bet));
        await popUps.Open(message);
    }

    /// <summary>Opens a popup over the scene. Ends when it has closed, and returns whether its cross was pressed.</summary>
    internal async Task<bool> Ask(PopUp popup)
    {
        bool isByCross = false;
        void Listen(bool isClosed) => isByCross = isClosed;
        popup.OnDeactivateClose += Listen;
        await popUps.OpenAndBlockUntilDeactivated(popup);
        popup.OnDeactivateClose -= Listen;
        return isByCross;
    }

    /// <summary>Lets the cross remember a press that comes during a round.</summary>
    internal void LeaveEarlyBy(Button cross)
    {
        earlyExit = cross.With<EarlyExit>();
        (earlyExit.canvas, earlyExit.cross) = (this, cross);
    }

    public virtual void OnNavigation()
    {
        if (controls.IsInteractable)
            OnBackClicked.Raise();
    }
}
