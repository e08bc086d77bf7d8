namespace Kestrane.Tolvik;

/// <summary>Makes the typed bundle items of one item class.</summary>
public interface IBundleItemProvider
{
    /// <summary>Nothing when this item brings nothing along.</summary>
    IBundleItem? GetBundleItem(CatalogItem source);
}
