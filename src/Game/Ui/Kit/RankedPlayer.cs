namespace Kestrane.Ombrix;

/// <param name="Avatar">A picture's name or web address.</param>
public sealed record RankedPlayer(int Rank, string Name, string? Avatar, long Score, bool IsOwn = false);
