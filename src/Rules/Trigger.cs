using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>A moment of the game that opens an offer or an event, and the conditions for it.</summary>
public sealed record Trigger
{
    /// <summary>The name of the moment.</summary>
    [JsonPropertyName("id")]
    public string? Id { get; init; }

    /// <summary>Conditions by the moment's property. If the moment doesn't have the property, the condition is ignored.</summary>
    [JsonPropertyName("properties")]
    public Dictionary<string, TriggerRange>? Properties { get; init; }

    [JsonPropertyName("preemptivePromotionIds")]
    public List<string>? PreemptivePromotionIds { get; init; }

    [JsonPropertyName("multiOfferId")]
    public string? MultiOfferId { get; init; }

    [JsonPropertyName("liveopsId")]
    public string? LiveopsId { get; init; }

    [JsonPropertyName("chainIndex")]
    public int ChainIndex { get; init; }

    /// <summary>The order of offers for the same moment, from 1.</summary>
    [JsonPropertyName("priority")]
    public int Priority { get; init; }
}
