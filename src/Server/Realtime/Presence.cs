using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>A player's connection, as other players see it.</summary>
internal sealed record Presence(
    [property: JsonPropertyName("user_id")] string Player,
    [property: JsonPropertyName("session_id")] string Connection,
    [property: JsonPropertyName("username")] string Name,
    [property: JsonPropertyName("status")] string Status);
