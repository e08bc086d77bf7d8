namespace Kestrane.Tolvik;

/// <summary>Finds the prizes of an item. Items of the store are in the catalog; offers contain their prizes.</summary>
internal static class ShopBundles
{
    public static CatalogItem? Find(Catalog catalog, string? storeType, string? legacyId, PrizeBundle bundle)
    {
        if (storeType == PromotionTypeDescription.SHOP || bundle.IsEmpty())
            return catalog.FindPrize(legacyId);

        return catalog.NewCatalogItemFromBundle(bundle);
    }
}
