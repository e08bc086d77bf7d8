namespace Kestrane.Server;

/// <summary>An event's place on the game's board, and the levels from which it shows.</summary>
/// <param name="Lock">The level from which players see a padlock.</param>
/// <param name="Open">The level from which they take part.</param>
/// <param name="IsOnBoard">Whether the main board shows the countdown.</param>
internal sealed record EventSlot(int Lock, int Open, bool IsOnBoard = false);
