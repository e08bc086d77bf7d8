using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>A bet of the bet table.</summary>
public readonly record struct PossibleBet
{
    [JsonPropertyName("betNumber")]
    public int BetNumber { get; init; }

    /// <summary>The energy that the player needs to choose the bet.</summary>
    [JsonPropertyName("stepOpens")]
    public int StepOpens { get; init; }

    /// <summary>The look of the bet: 0 none, 1 low, 2 mid, 3 high.</summary>
    [JsonPropertyName("type")]
    public int Type { get; init; }
}
