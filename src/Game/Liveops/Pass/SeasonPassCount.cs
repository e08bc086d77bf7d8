namespace Kestrane.Tolvik;

/// <summary>How the server counts the season pass after a turn.</summary>
/// <param name="score">All points of the season.</param>
/// <param name="saved">What was saved up in it, by the currency's code.</param>
public sealed record SeasonPassCount(int score, Dictionary<string, long> saved);
