using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>The bets from one level on.</summary>
public sealed record LevelGroupBet
{
    [JsonPropertyName("startLevel")]
    public int StartLevel { get; init; }

    [JsonPropertyName("possibleBets")]
    public List<PossibleBet> PossibleBets { get; init; } = [];

    /// <summary>The highest bet that so many steps open, else the lowest of all.</summary>
    public int HighestOpen(long steps) => PossibleBets.Where(bet => bet.StepOpens <= steps).Select(bet => bet.BetNumber)
        .DefaultIfEmpty(PossibleBets.Min(bet => bet.BetNumber)).Max();
}
