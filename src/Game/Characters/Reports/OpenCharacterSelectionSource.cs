namespace Kestrane.Tarnhold;

/// <summary>What has led to the characters' tab. Its names are sent.</summary>
public enum OpenCharacterSelectionSource { Clicked, Popup }
