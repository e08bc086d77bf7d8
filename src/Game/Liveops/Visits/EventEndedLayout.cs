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

/// <summary>Asks before a player leaves an event that is over, as they can't come back.</summary>
[Asset("eventLeavePopup")]
internal sealed class EventLeaveLayout() : NoteLayout(
    "Going home?", "ribbonTrail", "stopwatch", "The event is over. If you go home now, what you have left to play with is gone.", "Play on")
{
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        base.Build(panel, popup);
        popup.close = panel.SmallButton("Go home", Look.Grey);
    }
}
