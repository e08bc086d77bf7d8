using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>The game's report of a turn. Fields that the server doesn't need are left out here.</summary>
/// <param name="TransactionId">The turn's id. A turn counts once, however often it is reported.</param>
/// <param name="Collectables">A single entry with the outcome. Without an id, the player has fallen.</param>
/// <param name="Coins">The coins of the gap.</param>
/// <param name="Steps">The player's energy after the turn, as the game has counted it.</param>
/// <param name="SecondsSinceStart">How long ago the turn began.</param>
internal sealed record TurnRequest(
    [property: JsonPropertyName("transaction_id")] string TransactionId,
    [property: JsonPropertyName("bet")] int Bet,
    [property: JsonPropertyName("collectables")] List<TurnRequest.Won>? Collectables = null,
    [property: JsonPropertyName("vc")] TurnRequest.Won? Coins = null,
    [property: JsonPropertyName("is_validated_tutorial")] bool IsInValidatedTutorial = false,
    [property: JsonPropertyName("client_steps")] long? Steps = null,
    [property: JsonPropertyName("seconds_since_start")] int SecondsSinceStart = 0)
{
    internal sealed record Won(
        [property: JsonPropertyName("itemId")] string? ItemId = null, [property: JsonPropertyName("amount")] int Amount = 0);
}
