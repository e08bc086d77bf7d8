namespace Kestrane.Ombrix;

/// <summary>Tells during a visit that the event has ended. The scene says whether the player can still play on.</summary>
[Asset("eventEndedPopup")]
internal sealed class EventEndedLayout() : NoteLayout(
    "Time's up!", "ribbonTrail", "stopwatch", "The event is over. All that you have won comes home with you.", "Home")
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        base.Build(panel, popup);
        popup.buttonTMP = popup.actionButton!.Label;
    }
}

/// <summary>
/// Asks before a player leaves an event that is over, as they can't come back. The back key stands for staying, so that it loses nothing when it
/// is pressed twice.
/// </summary>
[Asset("eventLeavePopup")]
internal sealed class EventLeaveLayout : PopupLayout<PopUp>
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Going home?", "ribbonTrail");
        panel.Hero("stopwatch");
        popup.bodyTextHolder = panel.Words("The event is over. If you go home now, what you have left to play with is gone.");
        popup.close = panel.MainButton("Play on", Look.Green);
        popup.actionButton = panel.SmallButton("Go home", Look.Grey);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

/// <summary>Tells that nothing is left to play with, and what brings more. The cross closes the note, the button leaves the scene.</summary>
[Asset("eventEmptyPopup")]
internal sealed class EventEmptyLayout() : NoteLayout("That's all!", "ribbonTrail", "stopwatch", text: "", "To the board", Look.Orange);

/// <summary>Tells the highest bet for which enough is left, when the player wants more or has had a higher one.</summary>
[Asset("highestBetPopup")]
internal sealed class HighestBetLayout : MessageLayout
{
    protected override float SecondsToRead => 2.4f;

    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "Bet x{0}";
        popup.text = card.Text("", Look.BigNumber);
        card.Text("Too little is left for a higher one.", Look.Hint);
    }
}
