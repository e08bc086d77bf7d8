namespace Kestrane.Tolvik;

/// <summary>Reads a bundle item from the custom data of its catalog item.</summary>
internal sealed class BundleItemProvider<T> : IBundleItemProvider where T : BundleItem
{
    private readonly bool takesIdsFromItem;
    private readonly Dictionary<string, T>? shared;

    /// <param name="takesIdsFromItem">Fills an empty item id or class from the catalog item.</param>
    /// <param name="isShared">All bundles with the same item id share one object.</param>
    public BundleItemProvider(bool takesIdsFromItem, bool isShared = false)
    {
        this.takesIdsFromItem = takesIdsFromItem;
        shared = isShared ? [] : null;
    }

    public IBundleItem? GetBundleItem(CatalogItem source)
    {
        if (shared == null || source.ItemId == null)
            return Read(source);

        if (!shared.TryGetValue(source.ItemId, out T? item))
        {
            item = Read(source);
            shared.Add(source.ItemId, item);
        }

        return item;
    }

    private T Read(CatalogItem source)
    {
        T? item = Json.Read<T>(source.CustomData);

        // Prizes are listed and granted by this id.
        if (string.IsNullOrEmpty(item?.Id))
            throw new FormatException("The custom data has no \"Id\".");

        if (takesIdsFromItem)
        {
            item.ItemId = string.IsNullOrEmpty(item.ItemId) ? source.ItemId : item.ItemId;
            item.ItemClass = string.IsNullOrEmpty(item.ItemClass) ? source.ItemClass : item.ItemClass;
        }

        return item;
    }
}
