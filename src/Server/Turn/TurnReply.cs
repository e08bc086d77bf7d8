using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What a turn brings besides the coins and the treasure that the game has counted itself.</summary>
/// <param name="NextItems">Further outcomes, in place of those that the turn has used up.</param>
/// <param name="Steps">What the player had left after paying for the turn, when the game has counted otherwise.</param>
/// <param name="Bet">What the player could pay, when it was less than the bet. Missions count only that.</param>
internal sealed record TurnReply(
    [property: JsonPropertyName("next_items")] List<Outcome> NextItems, [property: JsonPropertyName("steps")] long? Steps = null,
    [property: JsonPropertyName("bet")] int? Bet = null)
{
    /// <summary>Fields that features have added.</summary>
    [JsonExtensionData]
    public Dictionary<string, object>? More { get; init; }
}
