using System.Text.Json.Serialization;

namespace Kestrane.Server;

internal sealed record LoginReply(
    [property: JsonPropertyName("created")] bool IsNew,
    [property: JsonPropertyName("token")] string Token,
    [property: JsonPropertyName("refresh_token")] string RefreshToken);
