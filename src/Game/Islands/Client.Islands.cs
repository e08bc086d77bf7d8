using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Buildings and islands.</summary>
public sealed partial class Client
{
    public async Task<IslandCatalogStore> GetServerStore(string storeId, string? collectionId) =>
        await Ask<IslandCatalogStore>(
            "GetServerStore", new { StoreId = storeId, CollectionId = collectionId }, details: $" | storeId: {storeId}, collectionId: {collectionId}")
        ?? throw new InvalidOperationException($"The store {storeId} is empty.");

    public async Task<List<PlayerIslandItemRecord>> GetPlayerIslandItems(int level, string version) =>
        (await Ask<PlayerIslandItems>(
            "GetPlayerIslandItems", new { Level = level, CatalogVersion = version }, details: $" | level: {level}, version: {version}"))?.items ?? [];

    /// <summary>Buys it too.</summary>
    /// <param name="discount">The share by which the price that the player has seen is lower than usual. So it is in the other purchases.</param>
    public Task StartBuildItem(string itemId, string version, string? islandCollectionId, float discount) => Pay(() => CallForText(
        "PurchaseAndBuildItem", new { ItemId = itemId, CatalogVersion = version, island_collection_id = islandCollectionId, discount },
        $"{Describe(itemId, version)}, islandCollectionId: {islandCollectionId}"));

    public Task StartBoostIslandItem(string itemId, string version) =>
        CallForText("StartBoostIslandItem", new { ItemId = itemId, CatalogVersion = version }, Describe(itemId, version));

    public Task RepairIslandItem(string itemId, string version, bool isPromotionRepair, string? islandCollectionId, float discount) => Pay(() => CallForText(
        "FixIslandItem", new { ItemId = itemId, CatalogVersion = version, isPromotionRepair, island_collection_id = islandCollectionId, discount },
        $"{Describe(itemId, version)}, isPromotionRepair: {isPromotionRepair}, islandCollectionId: {islandCollectionId}"));

    public Task CompleteIslandItemBuild(string itemId, string version) =>
        CallForText("CompleteIslandItemBuild", new { ItemId = itemId, CatalogVersion = version, version = AppVersion }, Describe(itemId, version));

    /// <summary>Returns the gems that the server has taken.</summary>
    /// <param name="price">Gems that the player has agreed to: on the way, another minute may be over.</param>
    public async Task<long> FinishNowIslandItem(string itemId, string version, long price)
    {
        string taken = await CallForText(
            "FinishNowIslandItem", new { ItemId = itemId, CatalogVersion = version, version = AppVersion, price }, Describe(itemId, version));
        return taken == "" ? price : Json.Read<long>(taken);
    }

    /// <summary>Buys and repairs all of them or none. A refusal is an answer, not a failure.</summary>
    public async Task<IslandBulkRpcResult> BuildAllIslandItems(int level, IReadOnlyList<string> itemIds, string? islandCollectionId, float discount) =>
        ParseBuildAllPayload(await Call<Dictionary<string, object?>>(
            "PurchaseAndBuildItems", new { island_collection_id = islandCollectionId, Level = level, ItemIds = itemIds, discount },
            details: $" | level: {level}, items: {itemIds.Count}, islandCollectionId: {islandCollectionId}"));

    /// <summary>What the bar of unlocks holds at this level.</summary>
    public async Task<UnlockPrizeReply> GrantUnlockPrize() => await Call<UnlockPrizeReply>("GrantUnlockPrize") ?? new();

    private static string Describe(string itemId, string version) => $" | itemId: {itemId}, version: {version}";

    private IslandBulkRpcResult ParseBuildAllPayload(Dictionary<string, object?>? reply)
    {
        if (reply?.GetValueOrDefault("status") is "ok")
            return new IslandBulkRpcResult { ResultStatus = IslandBulkBuildResultStatus.Ok };

        string code = (reply?.GetValueOrDefault("error") as Dictionary<string, object?>)?.GetValueOrDefault("code")?.ToString() ?? "";
        game.Note($"BuildAllIslandItems rejected: code='{code}', payload='{Json.Write(reply)}'");
        return new IslandBulkRpcResult { ResultStatus = IslandBulkBuildResultStatus.Rejected, RejectionCode = code };
    }

    /// <summary>Makes the one refusal that players meet known by its code.</summary>
    private static async Task Pay(Func<Task> call)
    {
        try
        {
            await call();
        }
        catch (ApiResponseException refusal) when (refusal.Message == INSUFFICIENT_FUNDS)
        {
            throw new TolvikException(refusal.Message, TolvikErrorCode.InsufficientFunds, refusal);
        }
    }
}
