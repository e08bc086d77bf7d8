namespace Kestrane.Server;

/// <summary>How often a player has had and seen something since its present sale began.</summary>
/// <param name="Earlier">How often they have had it in earlier sales.</param>
/// <param name="Score">The player's progress in its task.</param>
internal sealed record Sold(DateTimeOffset Start, int Usages = 0, int Views = 0, DateTimeOffset RestsUntil = default, long Score = 0, int Earlier = 0);
