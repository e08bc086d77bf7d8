using System.Globalization;
using static Kestrane.Rules.OfferSections;

namespace Kestrane.Tolvik;

/// <summary>The player's progress in multi-offers. <see cref="Rules.OfferSections"/> decides which sections are open.</summary>
public sealed partial class Shop
{
    public static MultiOfferItem? GetFirstActiveMultiOfferItemByCurrency(
        IReadOnlyList<MultiOfferItem> multiOfferItems, IReadOnlyCollection<string> currencies) =>
        multiOfferItems.Skip(FirstActiveIndex(multiOfferItems)).FirstOrDefault(item => currencies.Contains(item.VirtualCurrency));

    /// <summary>How many times the whole offer was bought.</summary>
    public int OfferUsages(MultiOfferItem multiOfferItem)
    {
        MultiOfferItem last = GetMultiOfferItems(multiOfferItem.MultiOfferId)[^1];
        return last.IsSequential ? last.Usages : TotalPurchases(multiOfferItem) >= last.PurchaseLimit ? 1 : 0;
    }

    public bool IsMultiOfferCompleted(string multiOfferId) => IsCompleted(GetMultiOfferItems(multiOfferId));

    /// <summary>Whether a task is done whose goods the player hasn't taken, even if the section isn't open yet.</summary>
    public static bool HasDoneTask(IEnumerable<ShopItem> offer) =>
        offer.Any(item => item is MultiOfferItem { IsUsedUp: false, TaskMission.IsCompleted: true });

    /// <summary>Whether a section is free, or its task is done.</summary>
    public static bool HasClaimableItem(IReadOnlyList<MultiOfferItem> multiOfferItems)
    {
        HashSet<int> open = GetActiveItemsSectionIds(multiOfferItems);
        return multiOfferItems.Any(item => !item.IsUsedUp && open.Contains(item.SectionId) && (IsClaimable(item) || HasGatedClaimableItems(item)));

        bool HasGatedClaimableItems(MultiOfferItem blocker) => blocker.IsBlocker && blocker.UnblockItems
            .Select(section => multiOfferItems.FirstOrDefault(item => item.SectionId == section))
            .Any(item => item is { IsUsedUp: false } && IsClaimable(item));

        static bool IsClaimable(MultiOfferItem item) => item.TaskMission?.IsCompleted ?? (item.IsFree() && !item.IsGrandPrize);
    }

    /// <summary>Updates the balances of the event currencies that the offer takes.</summary>
    public void UpdateVCBalance(IReadOnlyCollection<ShopItem> offer)
    {
        Dictionary<string, long> balance = offer.Select(item => item.VirtualCurrency).Where(EventCurrencies.AreCounted).Distinct()
            .Order(StringComparer.Ordinal).ToDictionary(code => code, player.GetCurrency);
        foreach (ShopItem item in offer)
            item.SetVCBalance(balance);
    }

    /// <summary>Whether the player can afford an item of the offer with event currencies.</summary>
    public static bool HasPayableItem(IReadOnlyList<ShopItem> offer)
    {
        HashSet<int> open = GetActiveItemsSectionIds([.. offer.OfType<MultiOfferItem>()]);
        return offer.Any(item => !item.IsUsedUp && (item is not MultiOfferItem section || open.Contains(section.SectionId))
            && item.VCBalance.TryGetValue(item.VirtualCurrency, out long balance) && balance >= item.VirtualCurrencyPrices[item.VirtualCurrency]);
    }

    /// <param name="item">The item as described for views.</param>
    public static bool CanPurchaseItem(IReadOnlyDictionary<string, object?> item) =>
        item.GetValueOrDefault("is_unlimited_offer") is true || ReadInt(item, "usages") < ReadInt(item, "availability");

    /// <summary>Whether nothing is left to buy: the 'buy all' item was bought, or each of the others.</summary>
    public static bool IsAllMultiOfferItemsPurchased(IReadOnlyCollection<Dictionary<string, object?>> multiOfferItems)
    {
        Dictionary<string, object?>? all = multiOfferItems.FirstOrDefault(item => BuysAll(item.GetValueOrDefault("id") as string ?? ""));
        return all != null && ReadInt(all, "usages") >= ReadInt(all, "availability")
            || !multiOfferItems.Any(item => item != all && CanPurchaseItem(item));
    }

    public void RemovePurchasedMultiOffers(List<ShopItem> shopItems) => shopItems.RemoveAll(item => item is MultiOfferItem section
        && (IsMultiOfferCompleted(section.MultiOfferId)
            || IsAllMultiOfferItemsPurchased([.. GetMultiOfferItems(section.MultiOfferId).Select(each => each.ToDictionary())])));

    /// <summary>Leaves out items that are sold out.</summary>
    public List<ShopItem> GetPurchasableStoreItems(IReadOnlyList<PromotionType> promotionTypes)
    {
        List<ShopItem> found = GetStoreItems(promotionTypes, ignoreAvailability: false);
        if (promotionTypes.Contains(PromotionType.MultiOffer))
            RemovePurchasedMultiOffers(found);
        return found;
    }

    private static int ReadInt(IReadOnlyDictionary<string, object?> item, string key) =>
        Convert.ToInt32(item.GetValueOrDefault(key) ?? 0, CultureInfo.InvariantCulture);
}
