namespace Kestrane.Tolvik;

/// <summary>Finds what something for sale brings. Goods of the store are catalog items; offers name their prizes themselves.</summary>
internal static class ShopBundles
{
    public static CatalogItem? Find(Catalog catalog, string? storeType, string? legacyId, PrizeBundle bundle)
    {
        if (storeType == PromotionTypeDescription.SHOP || bundle.IsEmpty())
            return catalog.FindPrize(legacyId);

        return catalog.NewCatalogItemFromBundle(bundle);
    }
}
