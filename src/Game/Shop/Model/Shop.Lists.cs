using Kestrane.Rules;

namespace Kestrane.Tolvik;

public sealed partial class Shop
{
    private const string PackType = PromotionTypeDescription.PACK;

    private IEnumerable<MultiOfferItem> MultiOfferItems => ByType(PackType).OfType<MultiOfferItem>().OrderBy(item => item.SectionId);

    public ShopItem? FindShopItem(string id) => shopItems.items.Find(item => item.ID == id);

    /// <summary>Leaves out items that can't be paid on this platform.</summary>
    public List<ShopItem> ByType(string type) =>
        shopItems.items.FindAll(item => item.StoreType == type && (appStore.IsSupported || !item.IsRealMoney()));

    /// <summary>All items with a price in this currency, and everything in the same offers.</summary>
    public List<ShopItem> ByCurrency(string code) => [.. shopItems.items.Where(item => item.VirtualCurrency == code).SelectMany(GetOffer).Distinct()];

    /// <summary>Nothing in the item's offer can be bought any more.</summary>
    public bool IsSoldOut(ShopItem item) =>
        item is MultiOfferItem section ? OfferSections.IsSoldOut(GetMultiOfferItems(section.MultiOfferId)) : item.IsUsedUp;

    /// <summary>Nothing else has to be bought or done before the item.</summary>
    public bool IsOpen(ShopItem item) => !item.IsUsedUp && !item.IsChainLocked && item.Level <= player.GetLevel() && item switch
    {
        MultiOfferItem { IsGrandPrize: true, MultiOfferId: var id } when !OfferSections.IsGrandPrizeDue(GetMultiOfferItems(id)) => false,
        MultiOfferItem section
            when !OfferSections.GetActiveItemsSectionIds(GetMultiOfferItems(section.MultiOfferId)).Contains(section.SectionId) => false,
        MultiOfferItem { TaskMission: { } task } => task.IsCompleted,
        _ => true,
    };

    public bool IsMultiOffer(string id) => shopItems.items.OfType<MultiOfferItem>().Any(item => item.MultiOfferId == id);

    /// <summary>A multi-offer is represented by its first section.</summary>
    public List<ShopItem> GetStoreItems(PromotionType promotionType, bool ignoreAvailability)
    {
        string type = PromotionTypeDescription.GetDescription(promotionType);
        if (type.Length == 0)
            return [];

        int level = player.GetLevel();
        IEnumerable<ShopItem> found = ByType(type).Where(item => ignoreAvailability || item.IsAvailable(level, TotalPurchases(item)));
        return promotionType switch
        {
            PromotionType.Pack => [.. found.Where(item => item is not MultiOfferItem)],
            PromotionType.MultiOffer => [.. found.OfType<MultiOfferItem>().DistinctBy(item => item.MultiOfferId)],
            _ => [.. found],
        };
    }

    public List<ShopItem> GetStoreItems(IEnumerable<PromotionType> promotionTypes, bool ignoreAvailability) =>
        [.. promotionTypes.SelectMany(type => GetStoreItems(type, ignoreAvailability))];

    /// <summary>All purchases that count towards the item's limit.</summary>
    public int TotalPurchases(ShopItem shopItem) =>
        shopItem is MultiOfferItem section ? GetMultiOfferItems(section.MultiOfferId).Sum(item => item.Usages) : shopItem.Usages;

    /// <summary>All items that are sold together with this one, including itself.</summary>
    public List<ShopItem> GetOffer(ShopItem item) => item is MultiOfferItem section ? [.. GetMultiOfferItems(section.MultiOfferId)] : [item];

    /// <summary>Sorted by section.</summary>
    public List<MultiOfferItem> GetMultiOfferItems(string multiOfferId) => [.. MultiOfferItems.Where(item => item.MultiOfferId == multiOfferId)];

    public List<MultiOfferItem> GetMultiOfferItemsWithMissions() => [.. MultiOfferItems.Where(item => item.HasMissions())];

    public List<MultiOfferItem> GetMultiOfferItemsWithTaskInOfferMissions() =>
        [.. MultiOfferItems.Where(item => item.IsTask && item.HasTaskInOfferMission())];

    public List<MultiOfferItem> GetMultiOfferItemsWithTaskInOfferMissions(string multiOfferId) =>
        [.. GetMultiOfferItemsWithTaskInOfferMissions().Where(item => item.MultiOfferId == multiOfferId)];
}
