using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>An entry that waits for a player's answer, as the game reads it.</summary>
/// <param name="Type">The game's feature that answers the entry.</param>
/// <param name="Payload">The text of a <see cref="Letter"/>.</param>
internal sealed record InboxEntry(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("entry_type")] string Type,
    [property: JsonPropertyName("payload")] string Payload,
    [property: JsonPropertyName("create_timestamp")] string Created,
    [property: JsonPropertyName("expiry_date")] string Expires,
    [property: JsonPropertyName("life_time_days")] int Days)
{
    /// <summary>Always false: the game itself stores which entries it has shown.</summary>
    [JsonPropertyName("is_new")]
    public bool IsNew => false;

    public static InboxEntry Write<T>(string id, string type, T letter, DateTimeOffset created, int days) where T : Letter =>
        new(id, type, Json.Write(letter), ServerTime.Text(created), ServerTime.Text(created.AddDays(days)), days);
}
