using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>An inbox entry as the game reads it: the sender and the message. Features add the fields that they need for the answer.</summary>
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
