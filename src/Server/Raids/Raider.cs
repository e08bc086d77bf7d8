using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The raider, as the game of the raided player reads it.</summary>
internal sealed record Raider(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("is_player")] bool IsPlayer = false)
{
    public static Raider Of(PlayerSession player, OwnedCharacters characters) =>
        new(player.Id, player.DisplayName, characters.FaceOf(player), IsPlayer: true);
}
