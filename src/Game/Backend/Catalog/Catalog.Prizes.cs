namespace Kestrane.Tolvik;

/// <summary>Decides whether the player gets a prize or its backup, and what it contains.</summary>
public sealed partial class Catalog
{
    /// <summary>Returns the item's prizes. A gift among them includes its contents.</summary>
    public Dictionary<string, object?> ResolvePrizesWithGift(CatalogItem item, string? multiplierId, int playerLevel)
    {
        Dictionary<string, object?> prizes = item.ResolvePrizes(multiplierId, playerLevel, 1);

        if (FindGiftContent(item) is { } content && prizes["Gift"] is Dictionary<string, object?> gift)
            gift["prizes"] = content.ResolvePrizes(multiplierId, playerLevel, 1);

        return prizes;
    }

    /// <summary>Returns the item without its gift, and what is in the gift. The bet doesn't multiply that.</summary>
    public IEnumerable<(CatalogItem Item, int Bet)> Unwrap(CatalogItem item, int bet) =>
        FindPrize(FindGift(item)?.ItemId) is { } content ? [(item.WithoutGift(), bet), .. Unwrap(content, 1)] : [(item, bet)];

    /// <summary>Whether the item, and what is in a gift, can be granted now. An unknown item can't.</summary>
    public bool ValidatePrize(CatalogItem? item) => item != null && Describe(item) is { } contents && CanBeGiven(contents);

    public bool ValidatePrize(string prizeId, out CatalogItem? item)
    {
        item = Find(prizeId);
        return ValidatePrize(item);
    }

    public bool ValidatePrize(PrizeBundle bundle) => IsKnown(bundle) && ValidatePrize(NewCatalogItemFromBundle(bundle));

    /// <summary>The prize, or else its backup, which isn't validated. Null when there is no prize.</summary>
    public CatalogItem? GetValidPrize(string? prizeId, string? backupId)
    {
        if (string.IsNullOrEmpty(prizeId))
            return null;

        return ValidatePrize(prizeId, out CatalogItem? prize) ? prize : Find(backupId);
    }

    public CatalogItem GetValidPrize(PrizeBundle prize, PrizeBundle backup) =>
        NewCatalogItemFromBundle(ValidatePrize(prize) ? prize : backup);

    public CatalogItem GetValidPrize(IPrizeBundleSet set) => NewCatalogItemFromBundle(GetValidPrizeBundle(set));

    /// <summary>Returns the prize that the player will get at a later level: cards, for example, may open on the way there.</summary>
    public CatalogItem GetPrizeOfLevel(int level, IPrizeBundleSet set)
    {
        CatalogItem prize = NewCatalogItemFromBundle(set.prize_bundle);
        return IsKnown(set.prize_bundle) && Describe(prize) is { } contents
            && contents.CanBeGiven(IsCurrencyAvailable, item => FindHandler(item)?.WillBeAvailable(level) != false)
            ? prize : NewCatalogItemFromBundle(set.backup_prize_bundle);
    }

    public CatalogItem GetValidPrize(CatalogItem prize, CatalogItem backup) => ValidatePrize(prize) ? prize : backup;

    public PrizeBundle GetValidPrizeBundle(IPrizeBundleSet set) =>
        ValidatePrize(set.prize_bundle) ? set.prize_bundle : set.backup_prize_bundle;

    /// <summary>Amounts by currency and by name of the bundle item. For a gift, its contents.</summary>
    public Dictionary<string, long> ItemRewardsForAnalytics(CatalogItem item, string? multiplierId, int playerLevel, int bet)
    {
        CatalogItem reported = FindGiftContent(item) ?? item;
        Dictionary<string, long> rewards = reported.GetVcsPrizes(multiplierId, playerLevel, bet);

        foreach (IBundleItem bundleItem in reported.BundleItems)
        {
            if (bundleItem is GameBoosterBundleTicket booster)
            {
                rewards[booster.BoosterName ?? ""] = booster.AddedMinutes;
            }
            else
            {
                string name = bundleItem.ToString() ?? "";
                rewards[name] = rewards.GetValueOrDefault(name) + 1;
            }
        }

        return rewards;
    }

    /// <summary>The source of a reward as analytics events name it: all kinds of offers are one.</summary>
    public static string ConvertEntryPointToString(RewardGainSource source) =>
        source is RewardGainSource.MultiOffer or RewardGainSource.PackPromotion or RewardGainSource.PromotionGame
            ? "promotion"
            : source.ToString();

    internal bool CanBeGiven(PrizeContents<IBundleItem> contents) => contents.CanBeGiven(IsCurrencyAvailable, IsGrantingAvailable);

    private bool IsCurrencyAvailable(string code) => GetVcHandler(code)?.IsAvailable() == true;

    /// <summary>Null for a gift whose contents are unknown.</summary>
    private PrizeContents<IBundleItem>? Describe(CatalogItem item) =>
        FindGift(item) == null ? item.Contents
        : FindGiftContent(item) is { } content && Describe(content) is { } inside ? item.Contents with { Gift = inside } : null;

    private bool IsKnown(PrizeBundle bundle) => string.IsNullOrEmpty(bundle.bundle_id) || Find(bundle.bundle_id) != null;

    private static GiftBundle? FindGift(CatalogItem item) => item.GetBundleItemByType("Gift") as GiftBundle;

    private CatalogItem? FindGiftContent(CatalogItem item) => Find(FindGift(item)?.ItemId);
}
