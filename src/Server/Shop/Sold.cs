namespace Kestrane.Server;

/// <summary>How often a player has had and seen something since its present sale began.</summary>
internal sealed record Sold(DateTimeOffset Start, int Usages = 0, int Views = 0, DateTimeOffset RestsUntil = default);
