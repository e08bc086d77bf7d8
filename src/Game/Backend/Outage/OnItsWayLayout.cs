namespace Kestrane.Ombrix;

/// <summary>Tells that the end of something that the player wants is open.</summary>
[Asset(ID)]
internal sealed class OnItsWayLayout() : NoteLayout(
    "On its way", "ribbonBlue", "gift",
    "The islands haven't confirmed it yet. Try again, or see what came of it when you next start the game: you only pay once.", "Good!")
{
    public const string ID = "onItsWayPopup";

    protected override void Build(Rect panel, PopUp popup)
    {
        // Whoever has pressed a button in another popup waits there for the answer.
        popup.isCanBeOverlay = true;
        base.Build(panel, popup);
    }
}
