namespace Kestrane.Tolvik;

/// <summary>Something that can be bought or granted: amounts of currencies, and typed bundle items.</summary>
public sealed partial class CatalogItem : IBundleItem
{
    /// <summary>Bundle items that open a screen of their own, so that popups have to close first.</summary>
    private static readonly string[] CLOSING_ITEM_TYPES =
        ["ConsumableCard", "MiniGameTicket", "PromotionGameTicket", "Gift", "SeasonalCard", "MidChaseCard", "PackTicket"];

    private readonly Catalog catalog;

    /// <summary>The catalog's items from which <see cref="BundleItems"/> are made. Cards are only made while there is an album.</summary>
    private List<CatalogItem> bundledItems = [];
    private Dictionary<string, uint> virtualCurrencies = [];

    internal CatalogItem(Catalog catalog, CatalogRecord record)
    {
        this.catalog = catalog;
        ItemId = record.ItemId;
        ItemClass = record.ItemClass;
        CustomData = record.CustomData;
        DisplayName = record.DisplayName;
        ItemImageUrl = record.ItemImageUrl;
        Tags = record.Tags;
        IsConsumable = record.Consumable is { UsageCount: not null } or { UsagePeriod: not null };
        virtualCurrencies = record.Bundle?.BundledVirtualCurrencies ?? [];
    }

    internal CatalogItem(Catalog catalog, string? bundleId, IReadOnlyDictionary<string, uint>? currencies)
    {
        this.catalog = catalog;

        if (!string.IsNullOrEmpty(bundleId))
            ExtractItems(bundleId);

        // A currency that the bundle already contains is an error in the content. Adding it up would hide that.
        foreach ((string code, uint amount) in currencies ?? new Dictionary<string, uint>())
            virtualCurrencies.Add(code, amount);
    }

    private CatalogItem(CatalogItem original)
    {
        catalog = original.catalog;
        Id = original.Id;
        BundleItems = original.BundleItems;
        bundledItems = original.bundledItems;
        virtualCurrencies = new Dictionary<string, uint>(original.virtualCurrencies);
        TakeDescription(original);
        CustomData = null;
    }

    public string? Id { get; private set; }
    public string? ItemId { get; private set; }
    public string? ItemClass { get; private set; }

    /// <summary>A JSON object, whose members depend on the item class.</summary>
    public string? CustomData { get; private set; }
    public string? DisplayName { get; private set; }
    public string? ItemImageUrl { get; private set; }
    public bool IsConsumable { get; private set; }
    public List<Dictionary<string, object?>>? Images { get; private set; }
    public List<string> Tags { get; private set; } = [];
    public List<IBundleItem> BundleItems { get; private set; } = [];

    /// <summary>Another item whose prizes are added, scaled by its own multiplier.</summary>
    public CatalogItem? AdditionalRewards { get; set; }
    public string? AdditionalRewardVcMultiplier { get; set; }

    public Dictionary<string, uint> GetVirtualCurrencies() => new(virtualCurrencies);

    public void RemoveVc(string code) => virtualCurrencies.Remove(code);

    /// <summary>The first bundle item of that kind, see <see cref="IBundleItem.Id"/>.</summary>
    public IBundleItem? GetBundleItemByType(string id) => BundleItems.Find(item => item.Id == id);

    public void SetCustomData(object customData) => CustomData = customData.ToString();

    public CatalogItem Clone() => new(this);

    internal CatalogItem WithoutGift() => new(this) { BundleItems = BundleItems.FindAll(item => item is not GiftBundle) };

    /// <summary>True for a character, or an item that includes one.</summary>
    public bool IsCharacterItem() => ItemClass is "CharacterItem" or "CharacterItem_test";
    public bool IsCharacterBundle() => ItemClass is "Character" or "Character_test";

    public CharacterBundle? TryGetCharacterBundle() => BundleItems.OfType<CharacterBundle>().FirstOrDefault();

    public bool IsContainingClosingItem() => BundleItems.Exists(item => CLOSING_ITEM_TYPES.Contains(item.ItemClass));

    internal int CountBundled(string itemId) => bundledItems.Count(item => item.ItemId == itemId);

    public bool HasContent() =>
        virtualCurrencies.Count > 0 || BundleItems.Count > 0 || (AdditionalRewards?.HasContent() ?? false);

    public bool IsEqual(CatalogItem other) =>
        ItemId == other.ItemId &&
        virtualCurrencies.Count == other.virtualCurrencies.Count && !virtualCurrencies.Except(other.virtualCurrencies).Any() &&
        BundleItems.Count == other.BundleItems.Count &&
        BundleItems.TrueForAll(item => other.BundleItems.Exists(another => another.ItemId == item.ItemId));

    public Dictionary<string, object?> ToDictionary() =>
        new() { ["ItemId"] = ItemId, ["ItemClass"] = ItemClass, ["CustomData"] = CustomData };

    internal void LinkBundledItems(IReadOnlyList<string> itemIds)
    {
        bundledItems = [];

        foreach (string itemId in itemIds)
        {
            if (catalog.Find(itemId) is { } item)
                bundledItems.Add(item);
            else
                catalog.Report($"The catalog item \"{ItemId}\" bundles \"{itemId}\", which isn't in the catalog");
        }
    }

    /// <summary>Creates the bundle items again. With classes, only if one of them is among the bundled items.</summary>
    internal void InitializeBundleItems(IReadOnlyCollection<string>? classes)
    {
        if (classes != null && !bundledItems.Exists(item => item.ItemClass != null && classes.Contains(item.ItemClass)))
            return;

        BundleItems.Clear();
        BundleItems.AddRange(bundledItems.Select(catalog.MakeBundleItem).OfType<IBundleItem>());
    }

    private void ExtractItems(string itemId)
    {
        if (catalog.Find(itemId) is not { } found)
        {
            catalog.Report("Item not found: " + itemId);
            return;
        }

        if (catalog.HasProvider(found.ItemClass))
        {
            bundledItems = [found];
            if (catalog.MakeBundleItem(found) is { } bundleItem)
                BundleItems.Add(bundleItem);
        }
        else
        {
            // Taken as they are: a lookup by item id would replace a gift with its contents and lose its coins.
            bundledItems = found.bundledItems;
            BundleItems.AddRange(found.BundleItems);
        }

        virtualCurrencies = found.GetVirtualCurrencies();
        TakeDescription(found);
    }

    private void TakeDescription(CatalogItem other)
    {
        ItemId = other.ItemId;
        ItemClass = other.ItemClass;
        CustomData = other.CustomData;
        DisplayName = other.DisplayName;
        ItemImageUrl = other.ItemImageUrl;
        IsConsumable = other.IsConsumable;
        Images = other.Images;
        Tags = other.Tags;
    }
}
