namespace Kestrane.Tolvik;

/// <summary>Makes the typed bundle items of one item class.</summary>
public interface IBundleItemProvider
{
    /// <summary>Null when the catalog item needs no bundle item.</summary>
    IBundleItem? GetBundleItem(CatalogItem source);
}
