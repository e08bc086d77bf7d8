using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The answer to a turn, without the coins and the treasure, which the game counts itself.</summary>
/// <param name="NextItems">Further outcomes, which replace those that the turn has used up.</param>
/// <param name="Steps">The player's energy after the turn, if it differs from the game's own count.</param>
/// <param name="Bet">The part of the bet that the player could pay, if it wasn't all of it. Only this part counts for missions.</param>
/// <param name="Found">The outcome that counts, if it isn't the one that the game has reported.</param>
internal sealed record TurnReply(
    [property: JsonPropertyName("next_items")] List<Outcome> NextItems, [property: JsonPropertyName("steps")] long? Steps = null,
    [property: JsonPropertyName("bet")] int? Bet = null, [property: JsonPropertyName("found")] string? Found = null)
{
    /// <summary>Fields that features have added.</summary>
    [JsonExtensionData]
    public Dictionary<string, object>? More { get; init; }
}
