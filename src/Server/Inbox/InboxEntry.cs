using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>Something that waits for a player's answer, as the game reads it.</summary>
/// <param name="Type">Which feature of the game answers it.</param>
/// <param name="Payload">See <see cref="Write"/>.</param>
internal sealed record InboxEntry(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("entry_type")] string Type,
    [property: JsonPropertyName("payload")] string Payload,
    [property: JsonPropertyName("create_timestamp")] string Created,
    [property: JsonPropertyName("expiry_date")] string Expires,
    [property: JsonPropertyName("life_time_days")] int Days)
{
    /// <summary>The game knows itself what it has shown.</summary>
    [JsonPropertyName("is_new")]
    public bool IsNew => false;

    /// <param name="payload">An object with at least "addresser_id", "subject", "message" and "avatar_url".</param>
    public static InboxEntry Write<T>(string id, string type, T payload, DateTimeOffset created, int days) =>
        new(id, type, Json.Write(payload), ServerTime.Text(created), ServerTime.Text(created.AddDays(days)), days);
}
