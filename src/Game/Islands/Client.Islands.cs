using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Calls for buildings and islands.</summary>
public sealed partial class Client
{
    private const string BUILD_ALL = "PurchaseAndBuildItems";

    public async Task<IslandCatalogStore> GetServerStore(string storeId, string? collectionId) =>
        await Ask<IslandCatalogStore>(
            "GetServerStore", new { StoreId = storeId, CollectionId = collectionId }, details: $" | storeId: {storeId}, collectionId: {collectionId}")
        ?? throw new InvalidOperationException($"The store {storeId} is empty.");

    public async Task<List<PlayerIslandItemRecord>> GetPlayerIslandItems(int level, string version) =>
        (await Ask<PlayerIslandItems>(
            "GetPlayerIslandItems", new { Level = level, CatalogVersion = version }, details: $" | level: {level}, version: {version}"))?.items ?? [];

    /// <summary>Buys the building and begins to build it.</summary>
    /// <param name="discount">The share by which the shown price is lower than usual. The other methods for purchases have the same
    /// parameter.</param>
    public Task StartBuildItem(string itemId, string version, string? islandCollectionId, float discount) => Pay(() => CallForText(
        "PurchaseAndBuildItem", new { ItemId = itemId, CatalogVersion = version, island_collection_id = islandCollectionId, discount },
        $"{Describe(itemId, version)}, islandCollectionId: {islandCollectionId}", CallKind.WishFor(itemId)));

    /// <summary>Speeds up a building. The player has watched a postcard for it.</summary>
    /// <param name="boosts">How often it was sped up, with this time.</param>
    public Task StartBoostIslandItem(string itemId, string version, int boosts) => CallForText(
        "StartBoostIslandItem", new { ItemId = itemId, CatalogVersion = version }, Describe(itemId, version),
        CallKind.PurchaseOf($"{itemId} {boosts}"));

    /// <param name="damage">See <see cref="PlayerIslandItem.Damage"/>.</param>
    public Task RepairIslandItem(string itemId, string damage, string version, bool isPromotionRepair, string? islandCollectionId, float discount) =>
        Pay(() => CallForText(
            "FixIslandItem",
            new { ItemId = itemId, CatalogVersion = version, isPromotionRepair, island_collection_id = islandCollectionId, discount },
            $"{Describe(itemId, version)}, isPromotionRepair: {isPromotionRepair}, islandCollectionId: {islandCollectionId}",
            isPromotionRepair ? CallKind.PurchaseOf(damage) : CallKind.WishFor(damage)));

    public Task CompleteIslandItemBuild(string itemId, string version) =>
        CallForText("CompleteIslandItemBuild", new { ItemId = itemId, CatalogVersion = version, version = AppVersion }, Describe(itemId, version));

    /// <summary>Returns the gems that the server has taken.</summary>
    /// <param name="price">The price in gems that the player has confirmed. The actual price may have fallen by then.</param>
    public async Task<long> FinishNowIslandItem(string itemId, string version, long price)
    {
        string taken = await CallForText(
            "FinishNowIslandItem", new { ItemId = itemId, CatalogVersion = version, version = AppVersion, price }, Describe(itemId, version),
            CallKind.WishFor(itemId));
        return taken == "" ? price : Json.Read<long>(taken);
    }

    /// <summary>Buys and repairs all of these buildings, or none. A refusal is returned in the result, and doesn't throw.</summary>
    /// <param name="goods">The missing and damaged buildings, by which the same wish is recognized.</param>
    public async Task<IslandBulkRpcResult> BuildAllIslandItems(
        int level, IReadOnlyList<string> itemIds, string goods, string? islandCollectionId, float discount) =>
        ParseBuildAllPayload(await Call<Dictionary<string, object?>>(
            BUILD_ALL, new { island_collection_id = islandCollectionId, Level = level, ItemIds = itemIds, discount },
            details: $" | level: {level}, items: {itemIds.Count}, islandCollectionId: {islandCollectionId}",
            kind: CallKind.WishFor(goods)));

    /// <summary>Asks the server for the prize that the unlock bar gives at the player's level.</summary>
    public async Task<UnlockPrizeReply> GrantUnlockPrize() => await Call<UnlockPrizeReply>("GrantUnlockPrize") ?? new();

    private static string Describe(string itemId, string version) => $" | itemId: {itemId}, version: {version}";

    /// <summary>The server refuses several buildings with an answer, and all other purchases with an error.</summary>
    private bool IsRejectedBuildAll(UnansweredCall call, string answer) => call.Procedure == BUILD_ALL
        && ParseBuildAllPayload(Json.Read<Dictionary<string, object?>>(answer)).ResultStatus == IslandBulkBuildResultStatus.Rejected;

    private IslandBulkRpcResult ParseBuildAllPayload(Dictionary<string, object?>? reply)
    {
        if (reply?.GetValueOrDefault("status") is "ok")
            return new IslandBulkRpcResult { ResultStatus = IslandBulkBuildResultStatus.Ok };

        string code = (reply?.GetValueOrDefault("error") as Dictionary<string, object?>)?.GetValueOrDefault("code")?.ToString() ?? "";
        game.Note($"BuildAllIslandItems rejected: code='{code}', payload='{Json.Write(reply)}'");
        return new IslandBulkRpcResult { ResultStatus = IslandBulkBuildResultStatus.Rejected, RejectionCode = code };
    }

    /// <summary>Gives the refusal for missing money an error code of its own, because players can meet it.</summary>
    private static async Task Pay(Func<Task> call)
    {
        try
        {
            await call();
        }
        catch (ApiResponseException refusal) when (refusal.Message == RefusalTexts.INSUFFICIENT_FUNDS)
        {
            throw new TolvikException(refusal.Message, TolvikErrorCode.InsufficientFunds, refusal);
        }
    }
}
