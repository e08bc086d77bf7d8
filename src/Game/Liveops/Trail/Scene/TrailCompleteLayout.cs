namespace Kestrane.Ombrix;

/// <summary>The player has come to the spring.</summary>
[Asset("trailCompletePopup")]
internal sealed class TrailCompleteLayout() : NoteLayout(
    "The spring!", "ribbonTrail", "lotus", "You went all the way up the river.", "Hooray!");
