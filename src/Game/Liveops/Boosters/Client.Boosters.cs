namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Uses up a booster's ticket, and starts or extends the booster.</summary>
    public Task SaveGameBooster(string? boosterInternalDataId, string? boosterType, string? boosterName) => Report(
        "SaveGameBooster_failed",
        () => CallProcedure(
            "SaveBooster", new { boosterInternalDataId, boosterType, boosterName }, CallKind.PurchaseOf($"{boosterType} {boosterName}")),
        details: $" | boosterInternalDataId: {boosterInternalDataId}, boosterType: {boosterType}, boosterName: {boosterName}");

    public Task<List<GameBoosterData<T>>> FetchAllBoostersByType<T>(string boosterType) where T : BoosterData => Report(
        "FetchAllBoostersByType_failed",
        async () => Json.Read<List<GameBoosterData<T>>>(await AskProcedure("FetchAllBoostersByType", new { boosterType })) ?? [],
        details: $" | boosterType: {boosterType}");

    public Task DeleteBooster(string? boosterType, string boosterName) => Report(
        "DeleteGameBooster_failed", () => CallProcedure("DeleteBooster", new { boosterType, boosterName }),
        details: $" | boosterType: {boosterType}, boosterName: {boosterName}");
}
