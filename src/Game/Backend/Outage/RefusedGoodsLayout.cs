namespace Kestrane.Ombrix;

/// <summary>Says that the player won't get what was on its way.</summary>
[Asset(ID)]
internal sealed class RefusedGoodsLayout() : NoteLayout(
    "Too late", "ribbonBlue", "satellite", "What was still on its way when you left can't be had any more. It has cost you nothing.", "Continue")
{
    public const string ID = "refusedGoodsPopup";
}
