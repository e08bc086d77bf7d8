namespace Kestrane.Ombrix;

/// <summary>Says that the end of what the player did last can't be found out any more.</summary>
[Asset(ID)]
internal sealed class UnknownEndLayout() : NoteLayout(
    "Did it arrive?", "ribbonBlue", "satellite",
    "The islands haven't confirmed what you did last, and it's too long ago to find out. Have a look at what you have.", "Continue")
{
    public const string ID = "unknownEndPopup";
}
