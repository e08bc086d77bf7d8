namespace Kestrane.Ombrix;

/// <summary>Celebrates that the player has reached the spring.</summary>
[Asset("trailCompletePopup")]
internal sealed class TrailCompleteLayout() : NoteLayout(
    "The spring!", "ribbonTrail", "lotus", "You went all the way up the river.", "Hooray!");
