using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>The bets from one level on.</summary>
public sealed record LevelGroupBet
{
    [JsonPropertyName("startLevel")]
    public int StartLevel { get; init; }

    [JsonPropertyName("possibleBets")]
    public List<PossibleBet> PossibleBets { get; init; } = [];
}
