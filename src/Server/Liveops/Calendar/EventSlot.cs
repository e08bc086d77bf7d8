namespace Kestrane.Server;

/// <summary>Where an event has its place, and for whom.</summary>
/// <param name="Lock">The level from which players see a padlock.</param>
/// <param name="Open">The level from which they take part.</param>
/// <param name="IsOnBoard">Its countdown stands on the main board.</param>
internal sealed record EventSlot(int Lock, int Open, bool IsOnBoard = false);
