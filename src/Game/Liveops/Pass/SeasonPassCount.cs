namespace Kestrane.Tolvik;

/// <summary>The server's count of the season pass after a turn.</summary>
/// <param name="score">The total points of the season.</param>
/// <param name="saved">The savings by currency code.</param>
public sealed record SeasonPassCount(int score, Dictionary<string, long> saved);
