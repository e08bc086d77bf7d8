namespace Kestrane.Ombrix;

/// <summary>Tells the player that the light steps are used up, or no longer needed. Closing the popup ends lite mode.</summary>
[Asset("liteModeCompletedPopup")]
internal sealed class LiteModeCompletedLayout() : NoteLayout("Well played!", "ribbon", "medal", text: "", "Back to the game");
