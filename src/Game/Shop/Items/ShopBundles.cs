namespace Kestrane.Tolvik;

/// <summary>Finds what something for sale brings. Goods of the store are catalog items; offers name their prizes themselves.</summary>
internal static class ShopBundles
{
    public static CatalogItem? Find(Catalog catalog, string? storeType, string? legacyId, PrizeBundle bundle)
    {
        if (storeType == PromotionTypeDescription.SHOP || bundle.IsEmpty())
            return string.IsNullOrEmpty(legacyId) ? null : catalog.Find(legacyId);

        return catalog.NewCatalogItemFromBundle(bundle);
    }
}
