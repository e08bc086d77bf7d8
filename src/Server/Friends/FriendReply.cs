using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What players see of one another.</summary>
/// <param name="IsMadeUp">Lives in the game alone: no player should wait for a person there.</param>
internal sealed record FriendReply(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("xp")] long Stars,
    [property: JsonPropertyName("isAvailable")] bool IsAvailable,
    [property: JsonPropertyName("isOnline")] bool IsOnline,
    [property: JsonPropertyName("logoutTimeStamp")] string LastSeen,
    [property: JsonPropertyName("character")] string Character = "",
    [property: JsonPropertyName("isMadeUp")] bool IsMadeUp = false);
