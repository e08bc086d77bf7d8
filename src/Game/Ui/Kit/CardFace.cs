namespace Kestrane.Ombrix;

/// <summary>The data of a collectable card.</summary>
/// <param name="Rarity">From 1 to 5.</param>
/// <param name="Count">The number of cards that the player has; 0 shows an empty place.</param>
public sealed record CardFace(string Name, Picture? Picture, int Rarity, int Count = 1, bool IsNew = false);
