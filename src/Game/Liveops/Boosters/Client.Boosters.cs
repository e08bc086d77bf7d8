namespace Kestrane.Tolvik;

/// <summary>Boosters.</summary>
public sealed partial class Client
{
    /// <summary>Uses up the ticket that a prize has brought: the booster begins, or goes on for longer.</summary>
    public Task SaveGameBooster(string? boosterInternalDataId, string? boosterType, string? boosterName) => Report(
        "SaveGameBooster_failed", () => CallProcedure("SaveBooster", new { boosterInternalDataId, boosterType, boosterName }),
        details: $" | boosterInternalDataId: {boosterInternalDataId}, boosterType: {boosterType}, boosterName: {boosterName}");

    public Task<List<GameBoosterData<T>>> FetchAllBoostersByType<T>(string boosterType) where T : BoosterData => Report(
        "FetchAllBoostersByType_failed",
        async () => Json.Read<List<GameBoosterData<T>>>(await CallProcedure("FetchAllBoostersByType", new { boosterType })) ?? [],
        details: $" | boosterType: {boosterType}");

    public Task DeleteBooster(string? boosterType, string boosterName) => Report(
        "DeleteGameBooster_failed", () => CallProcedure("DeleteBooster", new { boosterType, boosterName }),
        details: $" | boosterType: {boosterType}, boosterName: {boosterName}");
}
