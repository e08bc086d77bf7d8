/*
 * Flattens a raider and a time into JSON properties; the constructor fills the raider's part, and
 * the nullable properties stay null unless an initialiser sets them.
 */
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The message about a raid that is sent to the raided player's game.</summary>
internal sealed record News(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("name")] string Name,
    [property: JsonPropertyName("avatar")] string Avatar,
    [property: JsonPropertyName("opponent_type")] string Kind,
    [property: JsonPropertyName("server_time")] string At)
{
    /// <summary>
    /// The kind follows from IsPlayer: true gives PlayerTarget.KIND, false gives
    /// NeighbourHome.KIND.
    /// </summary>
    public News(Raider raider, DateTimeOffset at)
        : this(raider.Id, raider.Name, raider.Avatar, raider.IsPlayer ? PlayerTarget.KIND : NeighbourHome.KIND, ServerTime.Text(at))
    {
    }

    /// <summary>
    /// Sends the same value as Id under a second key.
    /// </summary>
    [JsonPropertyName("user_id")]
    public string User => Id;

    [JsonPropertyName("amount")]
    public long? Coins { get; init; }

    [JsonPropertyName("blocked")]
    public bool? IsBlocked { get; init; }

    [JsonPropertyName("itemId")]
    public string? Building { get; init; }
}
