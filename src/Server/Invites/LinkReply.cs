using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>A link as the game reads it: an invited friend, the player's inviter, or a present.</summary>
internal sealed record LinkReply(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("token")] string Token,
    [property: JsonPropertyName("is_available")] bool IsAvailable)
{
    [JsonPropertyName("start_time")]
    public string? Start { get; init; }

    [JsonPropertyName("end_time")]
    public string? End { get; init; }

    [JsonPropertyName("prize_bundle_id")]
    public string? PrizeId { get; init; }

    [JsonPropertyName("bundle_set")]
    public BundleSet? Bundles { get; init; }

    [JsonPropertyName("vcmultipliers_id")]
    public string? MultipliersId { get; init; }

    [JsonPropertyName("images")]
    public List<Dictionary<string, string>>? Images { get; init; }

    /// <summary>The text of a JSON object. For a player, it contains the profile, which is the text of a JSON object too.</summary>
    [JsonPropertyName("additional_data")]
    public string? About { get; init; }

    /// <param name="state">See <see cref="Invited"/>.</param>
    public static LinkReply Of(FriendReply player, int state) => new(player.Id, player.Id, true)
    {
        About = Json.Write(new { invited_user_data = Json.Write(player), invite_state = state }),
    };
}
