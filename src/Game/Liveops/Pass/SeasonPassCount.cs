namespace Kestrane.Tolvik;

/// <summary>The server's count of the season pass after a turn.</summary>
/// <param name="score">The total points of the season.</param>
/// <param name="saved">The savings by currency code.</param>
/// <param name="prizes">The prizes of the missions that the turn has completed. The server has paid them.</param>
public sealed record SeasonPassCount(int score, Dictionary<string, long> saved, List<PrizeBundle> prizes);
