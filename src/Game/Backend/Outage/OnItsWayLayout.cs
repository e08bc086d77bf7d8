namespace Kestrane.Ombrix;

/// <summary>Tells that the end of a purchase is open.</summary>
[Asset(ID)]
internal sealed class OnItsWayLayout() : NoteLayout(
    "On its way", "ribbonBlue", "gift",
    "The islands haven't handed it over yet. Try again, or find it when you next start the game: you only pay once.", "Good!")
{
    public const string ID = "onItsWayPopup";
}
