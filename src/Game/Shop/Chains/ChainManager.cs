using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Sells the offers of a chain one after the other: all offers after the first one that isn't sold out are locked.</summary>
public sealed class ChainManager(ShopManager shop, OpeningOffers opening, Player player) : IFeature, IDisposable
{
    private Popups popUps = null!;

    /// <summary>A multi-offer is represented by its first section.</summary>
    private IEnumerable<ShopItem> Promotions =>
        InChains(shop.GetShop.GetStoreItems([PromotionType.Pack, PromotionType.MultiOffer], ignoreAvailability: true));

    /// <summary>Market goods are sold in the market, and have no popups of their own.</summary>
    private IEnumerable<ShopItem> MarketGoods => InChains(shop.GetShop.ByType(MesManager.GOODS_TYPE));

    public void OnSceneLoaded(Router router)
    {
        popUps = router.popUps;
        shop.OnStoreItemsUpdated += CheckAllChains;
        shop.OnPurchaseEnded += GoOn;
        CheckAllChains();
    }

    public void Dispose()
    {
        shop.OnStoreItemsUpdated -= CheckAllChains;
        shop.OnPurchaseEnded -= GoOn;
    }

    /// <summary>Nothing waits for an offer of a higher level.</summary>
    private IEnumerable<ShopItem> InChains(List<ShopItem> items) =>
        items.Where(item => !string.IsNullOrEmpty(item.ChainID) && item.Level <= player.GetLevel());

    private void CheckAllChains()
    {
        foreach (IGrouping<string, ShopItem> chain in Promotions.Concat(MarketGoods).GroupBy(item => item.ChainID!))
        {
            foreach (ShopItem item in chain)
                Lock(item, chain.Any(earlier => earlier.ChainIndex < item.ChainIndex && !shop.GetShop.IsSoldOut(earlier)));
        }
    }

    /// <summary>After a purchase with an event's currency, the next offer of the chain opens at once.</summary>
    private void GoOn(ShopItem bought, PurchaseEnd end)
    {
        if (end != PurchaseEnd.Bought || string.IsNullOrEmpty(bought.ChainID) || !shop.GetShop.IsSoldOut(bought))
            return;

        CheckAllChains();

        // An open market shows the next item by itself.
        if (!popUps.OpenPopups.OfType<MesPopup>().Any()
            && shop.GetShop.GetOffer(bought).Exists(item => EventCurrencies.AreCounted(item.VirtualCurrency))
            && Promotions.FirstOrDefault(item => item.ChainID == bought.ChainID && item.ChainIndex == bought.ChainIndex + 1) is { } next)
            Open(next).Forget($"Opening {next.ID}, which follows {bought.ID}");
    }

    private async Task Open(ShopItem next)
    {
        if (await opening.Render(next) is { } popup)
            await popUps.Open(popup);
    }

    private void Lock(ShopItem promotion, bool isLocked)
    {
        foreach (ShopItem item in shop.GetShop.GetOffer(promotion))
            item.IsChainLocked = isLocked;
    }
}
