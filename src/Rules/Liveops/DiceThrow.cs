namespace Kestrane.Tolvik;

/// <param name="Tile">The tile on which the player has landed, even if a new board follows.</param>
/// <param name="Reward">The prize on the tile, for a bet of 1.</param>
/// <param name="Points">The points, multiplied by the bet.</param>
/// <param name="IsCompleted">Whether the first board is complete, so that the golden one begins.</param>
public sealed record DiceThrow(int Tile, BundleSet? Reward, int Points, bool IsCompleted, DiceBoard After);
