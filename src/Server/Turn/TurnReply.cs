using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What a turn brings besides the coins and the treasure that the game has counted itself.</summary>
/// <param name="NextItems">One more outcome for each one revealed.</param>
/// <param name="Bet">What the turn has cost, when that is less than the game has counted.</param>
internal sealed record TurnReply(
    [property: JsonPropertyName("next_items")] List<Outcome> NextItems, [property: JsonPropertyName("bet")] int? Bet = null)
{
    /// <summary>What features have added.</summary>
    [JsonExtensionData]
    public Dictionary<string, object>? More { get; init; }
}
