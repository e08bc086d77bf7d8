namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Buys the next part of the way to the animal. Which one that is, the server knows.</summary>
    public Task PurchaseAnimalChallengeStep() => CallForText(
        "PurchaseAnimalChallengeStep", new { TransactionId = Guid.NewGuid().ToString() }, caller: "PuchaseAnimalChallengeStep");

    public async Task<List<string>> GetSeenCharacters() => await Call<List<string>>("GetAnimalChallengeSeenCharacters") ?? [];
}
