namespace Kestrane.Tolvik;

/// <summary>How the server counts the season pass after a turn.</summary>
/// <param name="score">All points of the season.</param>
/// <param name="saved">What was saved up in it.</param>
public sealed record SeasonPassCount(int score, long saved);
