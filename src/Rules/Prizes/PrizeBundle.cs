using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A reward as the server names it: a catalog item, and amounts by currency code.</summary>
public struct PrizeBundle
{
    private static readonly JsonSerializerOptions OPTIONS = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    [JsonInclude]
    public string? bundle_id;

    [JsonInclude]
    public Dictionary<string, uint>? virtual_currencies;

    public readonly bool IsEmpty() => string.IsNullOrEmpty(bundle_id) && virtual_currencies is not { Count: > 0 };

    /// <summary>The name by which older content knows the joker card.</summary>
    public readonly string? LegacyID() => bundle_id == "joker_card" ? "joker_card_bundle" : bundle_id;

    public override readonly string ToString() => JsonSerializer.Serialize(this, OPTIONS);
}
