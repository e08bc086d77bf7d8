namespace Kestrane.Ombrix;

/// <summary>The light steps are used up, or no longer needed. Closing it leads back to the usual game.</summary>
[Asset("liteModeCompletedPopup")]
internal sealed class LiteModeCompletedLayout() : NoteLayout("Well played!", "ribbon", "medal", text: "", "Back to the game");
