using System.Text.Json.Serialization;

namespace Kestrane.Rules;

/// <summary>A moment of the game at which something is offered, and what must be true then.</summary>
public sealed record Trigger
{
    /// <summary>The name of the moment.</summary>
    [JsonPropertyName("id")]
    public string? Id { get; init; }

    /// <summary>Conditions by the names of the moment's properties. A property that the moment doesn't have sets no condition.</summary>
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

    /// <summary>1 comes first.</summary>
    [JsonPropertyName("priority")]
    public int Priority { get; init; }
}
