using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

public sealed partial class Client
{
    private const string GRANT_STORE_PURCHASE = "GrantStorePurchase";

    public Task<List<ServerStoreItem>> FetchStore(string version, string storeVerion) => Report(
        "FetchStore_failed",
        () => AskForList<ServerStoreItem>("FetchStoreItems", new { CatalogVersion = version, StoreVersion = storeVerion }),
        details: $" | version: {version}, storeVerion: {storeVerion}");

    public Task<List<string>> FetchStoreItemIds() =>
        Report("Fetch_Store_Item_Ids_failed", () => AskForList<string>("FetchStoreItemIds", payload: null));

    public Task<List<ServerStoreItem>> FetchStoreItemsByIds(string version, List<string> ids) => Report(
        "FetchStoreItemsByIds_failed", () => AskForList<ServerStoreItem>("FetchStoreItemsByIds", new { CatalogVersion = version, ItemIds = ids }));

    /// <summary>Counts a view of an offer that is shown a limited number of times.</summary>
    public Task UpdateShopItemViews(string itemId, long cacheVersion) => Report(
        "UpdateItemViews_failed",
        () => CallProcedure("UpdateItemViews", new { item_id = itemId, cache_version = cacheVersion }, CallKind.Count),
        details: Name(itemId, cacheVersion));

    /// <summary>
    /// Buys with game currency, a watched advert or a done task. Throws <see cref="TolvikErrorCode.InsufficientFunds"/> if the player can't
    /// afford it.
    /// </summary>
    public async Task PurchaseWithVC(string itemId, string playFabId, DateTime start_time, long cacheVersion)
    {
        var purchase = new
        {
            item_id = itemId,
            PlayFabId = playFabId,
            start_time = Dates.WriteServerDate(start_time),
            TransactionId = Guid.NewGuid().ToString(),
            cache_version = cacheVersion,
        };
        try
        {
            await Report(
                "PurchaseWithVC_failed", () => CallProcedure("PurchaseWithVC", purchase, CallKind.PurchaseOf(itemId)),
                details: Name(itemId, cacheVersion));
        }
        catch (Exception failure) when (failure.Message == RefusalTexts.INSUFFICIENT_FUNDS)
        {
            throw new TolvikException(failure.ToString(), TolvikErrorCode.InsufficientFunds, failure);
        }
    }

    /// <summary>Whether the server has granted this purchase during the login, because the game had ended before.</summary>
    public bool WasGrantedAtLogin(string transactionId) =>
        answeredLate.Exists(call => call.Procedure == GRANT_STORE_PURCHASE && call.Payload.Contains(transactionId, StringComparison.Ordinal));

    /// <summary>Grants a purchase that was paid with money, once for each transaction.</summary>
    /// <param name="isFromWebShop">The player has paid in the publisher's web shop.</param>
    public Task<StoreGrantResponse> GrantStorePurchase(string itemId, string transactionId, bool isFromWebShop = false) => Report(
        "GrantStorePurchase_failed",
        async () => Json.Read<StoreGrantResponse>(
            await CallProcedure(
                GRANT_STORE_PURCHASE, new { item_id = itemId, TransactionId = transactionId, is_from_web_shop = isFromWebShop },
                CallKind.PurchaseOf(transactionId)))
            ?? new StoreGrantResponse(),
        details: $" | itemId: {itemId}");

    private static string Name(string itemId, long cacheVersion) => $" | itemId: {itemId}, cacheVersion: {cacheVersion}";

    /// <summary>An entry that can't be read is reported and left out, so that the rest of the store still works.</summary>
    private async Task<List<T>> AskForList<T>(string procedure, object? payload)
    {
        List<T> read = [];
        foreach (JsonElement entry in Json.Read<List<JsonElement>>(await AskProcedure(procedure, payload)) ?? [])
        {
            string text = entry.GetRawText();
            try
            {
                read.Add(Json.Read<T>(text)!);
            }
            catch (JsonException failure)
            {
                game.Report($"The store has an entry that can't be read: {text}", failure);
            }
        }

        return read;
    }

    /// <summary>Each is called like the refusal's text: see <see cref="RefusalTexts"/>.</summary>
    public enum ServerError
    {
        InsufficientFunds = 0,
    }
}
