using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A prize as the server sends it: the id of a catalog item, and amounts by currency code.</summary>
public struct PrizeBundle
{
    private static readonly JsonSerializerOptions options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    [JsonInclude]
    public string? bundle_id;

    [JsonInclude]
    public Dictionary<string, uint>? virtual_currencies;

    public readonly bool IsEmpty() => string.IsNullOrEmpty(bundle_id) && virtual_currencies is not { Count: > 0 };

    /// <summary>Returns the item's id. The joker card has another id in older content.</summary>
    public readonly string? LegacyID() => bundle_id == "joker_card" ? "joker_card_bundle" : bundle_id;

    public override readonly string ToString() => JsonSerializer.Serialize(this, options);
}
