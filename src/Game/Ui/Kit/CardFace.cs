namespace Kestrane.Ombrix;

/// <summary>What a card to collect shows.</summary>
/// <param name="Rarity">From 1 to 5.</param>
/// <param name="Count">How many the player has; 0 leaves its place empty.</param>
public sealed record CardFace(string Name, Picture? Picture, int Rarity, int Count = 1, bool IsNew = false);
