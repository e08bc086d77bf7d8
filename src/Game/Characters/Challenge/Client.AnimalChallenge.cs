namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Buys the next part of the challenge. The server decides which one that is.</summary>
    public Task PurchaseAnimalChallengeStep() => CallForText(
        "PurchaseAnimalChallengeStep", new { TransactionId = Guid.NewGuid().ToString() }, kind: CallKind.PurchaseOf("next step"),
        caller: "PuchaseAnimalChallengeStep");

    public async Task<List<string>> GetSeenCharacters() => await Ask<List<string>>("GetAnimalChallengeSeenCharacters") ?? [];
}
