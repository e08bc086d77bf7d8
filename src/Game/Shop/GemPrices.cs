using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Tells what prizes are worth: the gems that they would cost in the store.</summary>
public sealed class GemPrices(ShopManager shop, Catalog catalog, Player player) : IFeature
{
    private IEnumerable<ShopItem> Goods => shop.GetShop.GetStoreItems(PromotionType.Shop, ignoreAvailability: true)
        .Where(item => item is { IsAd: false, VirtualCurrency: Currencies.GEMS });

    /// <summary>A prize with an item that isn't sold counts like its backup.</summary>
    public double Of(PrizeBundle prize, PrizeBundle backup, string? vcMultipliersId)
    {
        if (Goods.FirstOrDefault(item => item.BundleID == prize.bundle_id) is { } same)
            return same.VirtualCurrencyPrices[Currencies.GEMS];

        CatalogItem found = catalog.NewCatalogItemFromBundle(prize);
        return Of((found.BundleItems.Count == 0 ? found : catalog.NewCatalogItemFromBundle(backup))
            .GetVcsPrizes(vcMultipliersId, player.GetLevel(), 1));
    }

    /// <param name="amounts">By currency.</param>
    public double Of(IReadOnlyDictionary<string, long> amounts) => amounts.Sum(amount => amount.Value * OfOne(amount.Key));

    /// <summary>Returns the best price; 0 for a currency that isn't sold by itself.</summary>
    private double OfOne(string currency) => currency == Currencies.GEMS ? 1d : (
        from item in Goods
        let goods = shop.GetActiveBundle(item)
        where goods is { BundleItems.Count: 0 }
        let amounts = goods.GetVcsPrizes(item.VCMultipliersID, player.GetLevel(), 1)
        where amounts.Count == 1 && amounts.GetValueOrDefault(currency) > 0
        select (double?)item.VirtualCurrencyPrices[Currencies.GEMS] / amounts[currency]).Min() ?? 0d;
}
