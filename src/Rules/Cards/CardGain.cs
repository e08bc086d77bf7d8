namespace Kestrane.Rules;

/// <summary>A card that the player has just got.</summary>
/// <param name="Rarity">From 1 to 5.</param>
/// <param name="Copies">All copies that the player has now, including those that came together with this one.</param>
public readonly record struct CardGain(string Id, int Rarity, int Copies);
