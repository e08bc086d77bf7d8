namespace Kestrane.Ombrix;

/// <summary>The light steps are used up. Closing it leads back to the usual game.</summary>
[Asset("liteModeCompletedPopup")]
internal sealed class LiteModeCompletedLayout() : NoteLayout(
    "Well played!", "ribbon", "medal", "That was your last light step. What you have won is yours.", "Back to the game");
