namespace Kestrane.Ombrix;

/// <summary>Tells that the end of something that the player wants is open.</summary>
[Asset(ID)]
internal sealed class OnItsWayLayout() : NoteLayout(
    "On its way", "ribbonBlue", "gift",
    "The islands haven't confirmed it yet. Try again, or see what came of it when you next start the game: you only pay once.", "Good!")
{
    public const string ID = "onItsWayPopup";

    /// <summary>An offer may still be open, where the player would wonder what came of the press.</summary>
    protected override void AddPicture(Rect panel, PopUp popup)
    {
        base.AddPicture(panel, popup);
        popup.isCanBeOverlay = true;
    }
}
