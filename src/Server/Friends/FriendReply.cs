using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The data that players see of each other.</summary>
/// <param name="IsMadeUp">Whether the friend is a neighbour, whom the game plays itself. The game doesn't let the player wait for such a
/// friend.</param>
/// <param name="CanBeRaided">Only said of friends.</param>
internal sealed record FriendReply(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("xp")] long Stars,
    [property: JsonPropertyName("isAvailable")] bool IsAvailable,
    [property: JsonPropertyName("isOnline")] bool IsOnline,
    [property: JsonPropertyName("logoutTimeStamp")] string LastSeen,
    [property: JsonPropertyName("character")] string Character = "",
    [property: JsonPropertyName("isMadeUp")] bool IsMadeUp = false,
    [property: JsonPropertyName("canBeRaided")] bool CanBeRaided = false);
