using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What a turn brings besides the coins and the treasure that the game has counted itself.</summary>
/// <param name="NextItems">One more outcome for each one revealed.</param>
internal sealed record TurnReply([property: JsonPropertyName("next_items")] List<Outcome> NextItems)
{
    /// <summary>What features have added.</summary>
    [JsonExtensionData]
    public Dictionary<string, object>? More { get; init; }
}
