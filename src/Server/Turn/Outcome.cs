using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The content of a pillar.</summary>
internal sealed record Outcome([property: JsonPropertyName("id")] string Id, [property: JsonPropertyName("type")] string Type);
