using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>An attack for a pillar, as the game reads it. The game needs every field.</summary>
internal sealed record AttackReply(
    [property: JsonPropertyName("match_id")] string Match,
    [property: JsonPropertyName("opponent")] Opponent Opponent,
    [property: JsonPropertyName("opponent_type")] string Kind,
    [property: JsonPropertyName("island_items")] List<BuildingReply> Buildings,
    [property: JsonPropertyName("is_available")] bool IsOpen,
    [property: JsonPropertyName("has_sheild")] bool HasShield,
    [property: JsonPropertyName("success_prize")] int Hit,
    [property: JsonPropertyName("fail_prize")] int Blocked)
{
    public AttackReply(string match, ITarget target, FoundRaid found) : this(
        match, new Opponent(target), target.Kind, target.Buildings, target.IsOpen(OutcomeIds.ATTACK), target.HasShield, found.Best, found.Least)
    {
    }

    [JsonPropertyName("attackers")]
    public List<FriendReply> Attackers { get; init; } = [];

    /// <summary>The friends whom the player can attack instead. If there are few, neighbours are added.</summary>
    [JsonPropertyName("attack_facebook_friends")]
    public List<FriendReply> Friends { get; init; } = [];
}
