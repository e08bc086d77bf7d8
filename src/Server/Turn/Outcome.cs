using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What a pillar will reveal.</summary>
internal sealed record Outcome([property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("type")] string Type);
