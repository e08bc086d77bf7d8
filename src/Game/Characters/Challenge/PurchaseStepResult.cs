namespace Kestrane.Tolvik;

/// <param name="ClaimedMilestonePrizes">What the purchase has brought, by score; nothing when it failed.</param>
/// <param name="PurchasePrice">Of what was bought, or would have been.</param>
public readonly record struct PurchaseStepResult(
    bool IsSuccess, Dictionary<int, AnimalChallengePrize>? ClaimedMilestonePrizes, int PurchasePrice);
