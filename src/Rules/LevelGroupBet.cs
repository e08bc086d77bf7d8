using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>The bets that are available from one level on.</summary>
public sealed record LevelGroupBet
{
    [JsonPropertyName("startLevel")]
    public int StartLevel { get; init; }

    [JsonPropertyName("possibleBets")]
    public List<PossibleBet> PossibleBets { get; init; } = [];

    /// <summary>The bet without which the player can't build.</summary>
    [JsonIgnore]
    public int Smallest => Math.Max(1, PossibleBets.Min(bet => bet.BetNumber));

    /// <summary>Returns the highest bet that is available with this much energy, otherwise the lowest bet.</summary>
    public int HighestOpen(long steps) => PossibleBets.Where(bet => bet.StepOpens <= steps).Select(bet => bet.BetNumber)
        .DefaultIfEmpty(PossibleBets.Min(bet => bet.BetNumber)).Max();
}
