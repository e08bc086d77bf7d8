namespace Kestrane.Tolvik;

/// <param name="Tile">Where the piece has landed, also when a new board follows.</param>
/// <param name="Reward">The prize on the tile, for a bet of 1.</param>
/// <param name="Points">The points, multiplied by the bet.</param>
/// <param name="IsCompleted">The first board is done, and the golden one begins.</param>
public sealed record DiceThrow(int Tile, BundleSet? Reward, int Points, bool IsCompleted, DiceBoard After);
