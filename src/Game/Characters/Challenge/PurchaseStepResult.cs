namespace Kestrane.Tolvik;

/// <param name="ClaimedMilestonePrizes">The prizes that the purchase has brought, by score; null when it failed.</param>
/// <param name="PurchasePrice">The price, also when the purchase failed.</param>
public readonly record struct PurchaseStepResult(
    bool IsSuccess, Dictionary<int, AnimalChallengePrize>? ClaimedMilestonePrizes, int PurchasePrice);
