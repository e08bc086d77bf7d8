namespace Kestrane.Tolvik;

/// <summary>What a throw of the dice has led to.</summary>
/// <param name="Tile">Where the piece has landed, also when a new board follows.</param>
/// <param name="Reward">What lay there, for a bet of 1.</param>
/// <param name="Points">By the bet.</param>
/// <param name="IsCompleted">The first board is done, and the golden one begins.</param>
/// <param name="After">Where the player goes on.</param>
public sealed record DiceThrow(int Tile, BundleSet? Reward, int Points, bool IsCompleted, DiceBoard After);
