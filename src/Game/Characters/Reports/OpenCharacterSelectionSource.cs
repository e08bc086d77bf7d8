namespace Kestrane.Tarnhold;

/// <summary>How the player has opened the characters' tab. Analytics events contain these names.</summary>
public enum OpenCharacterSelectionSource { Clicked, Popup }
