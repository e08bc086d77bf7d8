namespace Kestrane.Tolvik;

/// <summary>
/// The items the player can be offered. All are loaded once; later updates add new items and remove those that the server doesn't list any
/// more.
/// </summary>
public sealed class ShopItems(GameHost host) : IDisposable
{
    private readonly Turnstile updates = new();
    private readonly CancellationTokenSource closing = new();

    public event Action<ShopItem>? OnEndTime, OnCooldownEnded;

    public List<ShopItem> items { get; private set; } = [];

    public async Task<List<ShopItem>> Fetch(
        Catalog catalog, Player player, Client client, string version, string storeVerion, long shopCoinsPriceMultiplier,
        long promotionCoinsPriceMultiplier)
    {
        if (items.Count == 0)
        {
            items = await FetchAll(catalog, client, version, storeVerion);
            ApplyCoinsPriceMultiplier(items, shopCoinsPriceMultiplier, promotionCoinsPriceMultiplier);
        }
        else
        {
            await UpdateItems(catalog, version, player, client, shopCoinsPriceMultiplier, promotionCoinsPriceMultiplier);
        }

        return items;
    }

    public async Task<List<ShopItem>> FetchAll(Catalog catalog, Client client, string version, string storeVerion)
    {
        List<ShopItem> all = SerializeShopItems(catalog, await client.FetchStore(version, storeVerion));
        InvalidateAllTimerPacks(all);
        return all;
    }

    /// <summary>Updates run one at a time.</summary>
    public async Task UpdateItems(
        Catalog catalog, string version, Player player, Client client, long shopCoinsPriceMultiplier, long promotionCoinsPriceMultiplier)
    {
        await updates.Enter(closing.Token);
        try
        {
            List<string> ids = await client.FetchStoreItemIds();
            UpdateTimers(player.ServerTime);
            items.RemoveAll(item => item.SecondsRemaining < 1 || !ids.Contains(item.ID));
            ids.RemoveAll(id => items.Exists(item => item.ID == id));
            if (ids.Count > 0)
            {
                foreach (ShopItem item in SerializeShopItems(catalog, await client.FetchStoreItemsByIds(version, ids)))
                {
                    if (!items.Exists(known => known.ID == item.ID))
                        items.Add(item);
                }
            }

            ApplyCoinsPriceMultiplier(items, shopCoinsPriceMultiplier, promotionCoinsPriceMultiplier);
            if (ids.Count > 0)
                InvalidateAllTimerPacks(items);
        }
        finally
        {
            updates.Leave();
        }
    }

    /// <summary>An entry that can't be read is reported and left out, so that the rest of the store still works.</summary>
    public List<ShopItem> SerializeShopItems(Catalog catalog, List<ServerStoreItem> serverStoreItems)
    {
        var made = new List<ShopItem>();
        foreach (ServerStoreItem record in serverStoreItems)
        {
            try
            {
                ShopItem item = CreateShopItem(record, record.GetCatalogBundle(catalog));
                item.OnEndTime += ended => OnEndTime?.Invoke(ended);
                item.OnCooldownEnded += rested => OnCooldownEnded?.Invoke(rested);
                made.Add(item);
            }
            catch (Exception failure) when (failure is FormatException or ArgumentException)
            {
                host.Report($"The store's item \"{record.id}\" can't be read", failure);
            }
        }

        return made;
    }

    public ShopItem CreateShopItem(ServerStoreItem item, CatalogItem? catalogItem) =>
        item.is_multi_offer
            ? new MultiOfferItem(item, catalogItem, host, closing.Token)
            : PromotionItemPurchaseTypeHelper.GetPurchaseType(item.offer_type) switch
            {
                PromotionItemOfferType.FloatingOffer => new FloatingOfferItem(item, catalogItem, host, closing.Token),
                PromotionItemOfferType.LimitedOffer => new LimitedOfferItem(item, catalogItem, host, closing.Token),
                PromotionItemOfferType.Multiple => new MultiOfferItem(item, catalogItem, host, closing.Token),
                _ => new ShopItem(item, catalogItem, host, closing.Token),
            };

    public static void ApplyCoinsPriceMultiplier(
        List<ShopItem> items, long shopCoinsPriceMultiplier, long promotionCoinsPriceMultiplier)
    {
        foreach (ShopItem item in items.Where(item => item.VirtualCurrencyPrices.ContainsKey(Currencies.COINS)))
        {
            item.ApplyMultiplier(
                Currencies.COINS, item.StoreType == PromotionTypeDescription.SHOP ? shopCoinsPriceMultiplier : promotionCoinsPriceMultiplier);
        }
    }

    public void ResetItemUseCase(string id) => items.Find(item => item.ID == id)?.ResetItemUseCase();

    public void Forget(string id) => items.RemoveAll(item => item.ID == id);

    public void UpdateTimers(DateTime time)
    {
        foreach (ShopItem item in items)
            item.UpdateTimer(time);
    }

    /// <summary>Forgets the start times of offers that no longer exist.</summary>
    public void InvalidateAllTimerPacks(List<ShopItem> items)
    {
        HashSet<string> known = [.. items.Select(item => item.GetTimerID())];
        TimerPacks.Write(host.Preferences, TimerPacks.Read(host.Preferences).Where(pack => known.Contains(pack.Key)).ToDictionary());
    }

    public void Dispose() => closing.Cancel();
}
