using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>A row of the bet table.</summary>
public readonly record struct PossibleBet
{
    [JsonPropertyName("betNumber")]
    public int BetNumber { get; init; }

    /// <summary>The bet is offered from this balance of steps on.</summary>
    [JsonPropertyName("stepOpens")]
    public int StepOpens { get; init; }

    /// <summary>How the bet shows: 0 none, 1 low, 2 mid, 3 high.</summary>
    [JsonPropertyName("type")]
    public int Type { get; init; }
}
