namespace Kestrane.Server;

/// <summary>How often a player has bought and seen goods since the present sale began.</summary>
/// <param name="Earlier">The number of purchases in earlier sales.</param>
/// <param name="Score">The player's progress in the goods' task.</param>
internal sealed record Sold(
    DateTimeOffset Start, int Usages = 0, int Views = 0, DateTimeOffset RestsUntil = default, long Score = 0, int Earlier = 0);
