using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Who wants something of a player, and what, as the game reads it. A feature adds what it needs for the answer.</summary>
internal class Letter(FriendReply sender, string message)
{
    [JsonPropertyName("addresser_id")]
    public string Sender => sender.Id;

    [JsonPropertyName("subject")]
    public string Subject => sender.Name;

    [JsonPropertyName("message")]
    public string Message => message;

    [JsonPropertyName("avatar_url")]
    public string Avatar => sender.Avatar;
}
