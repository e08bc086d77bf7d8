using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>What the game reports of a turn. Its other fields are for the game's own records.</summary>
/// <param name="TransactionId">The turn's own id: a turn counts once, however often it's reported.</param>
/// <param name="Collectables">One entry; without an id the bridge has failed.</param>
/// <param name="Coins">Coins of the gap.</param>
/// <param name="Steps">What the game has left after paying for the turn.</param>
/// <param name="SecondsSinceStart">How long the bridge has taken.</param>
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
