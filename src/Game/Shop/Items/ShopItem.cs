using System.Globalization;
using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Something of the store or an offer: what it brings, what it costs, and whether the player can have it now.</summary>
public partial class ShopItem
{
    public const string REAL_MONEY = Player.REAL_MONEY;

    private readonly Dictionary<string, long> baseVirtualCurrencyCost;
    private readonly GameHost host;
    private readonly CancellationToken untilClosed;

    /// <param name="catalogItem">What it brings, if that is known.</param>
    /// <param name="untilClosed">Ends its waits with the store.</param>
    /// <exception cref="FormatException">A time can't be read.</exception>
    public ShopItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
    {
        (this.host, this.untilClosed) = (host, untilClosed);
        (BundleID, BackupBundleID) = (record.bundle_id, record.backup_bundle_id ?? "");
        (Bundle, BackupBundle) = (record.prize_bundle, record.backup_prize_bundle);
        SetId(record);

        ServerPlayFabStoreItem entry = record.playfab_store_item;
        ServerCustomData rules = entry.CustomData;
        (DisplayName, ItemID, StoreID) = (record.display_name, entry.ItemId, entry.StoreId);
        (StartTime, EndTime) = (ReadTime(record.start_time), ReadTime(record.end_time));
        (SecondsRemaining, VCMultipliersID) = (record.seconds_remaining, record.vcmultipliers_id);
        baseVirtualCurrencyCost = entry.VirtualCurrencyPrices;
        VirtualCurrencyPrices = new Dictionary<string, long>(baseVirtualCurrencyCost);
        SegmentID = FindSegment();

        (IsAd, IsBanner, IsTask) = (record.is_ad, record.is_banner, record.is_task);
        (StoreType, OfferType) = (record.type, PromotionItemPurchaseTypeHelper.GetPurchaseType(record.offer_type));
        (Usages, Availability) = (record.usages, rules.availability);
        (BuyButtonText, ItemIDBeforeDiscount) = (record.buy_button_text, rules.item_id_before_discount);
        (SalePercent, SaleOldAmount) = (rules.sale_percent, rules.sale_old_amount);
        IsDaily = record.is_daily;
        if (!string.IsNullOrEmpty(record.daily_end_time))
            DailyTimeEnds = ReadTime(record.daily_end_time);
        (Views, ViewsLimit) = (record.views, rules.views_limit);
        UpdateActiveState();

        (ShowTimer, ShowCounter, ShowProgressBar) = (record.show_timer, record.show_counter, record.show_progress_bar);
        (SecondsRemainingCooldown, InCooldown) = (record.seconds_remaining_cooldown, record.in_cooldown);
        (UsagesBeforeCooldown, Cooldown) = (rules.usages_before_cooldown, rules.cooldown);
        Triggers = new Triggers(record.triggers);
        (HasBadge, IsPersistentBadge, BadgeOnRight) = (record.has_badge, record.is_persistent_badge, record.badge_on_right);
        BadgeTab = string.IsNullOrEmpty(record.badge_tab) ? "game" : record.badge_tab;
        (Level, CacheVersion, HideCloseButton) = (record.level, record.cache_version, record.hide_close_button);

        WaitForEnd();
        if (InCooldown)
            WaitForCooldown();
        (TimerSeconds, TimeLimited) = (record.timer_seconds, record.time_limited);
        if (TimeLimited)
            CheckPersonalTimer();

        DynamicImages = record.images ?? [];
        if (catalogItem != null)
            TagType = catalogItem.Tags.FirstOrDefault() ?? "";
        (HasURL, URL, PopupName) = (record.has_url, record.url, record.popup_name);
        (FreeText, TapToCollect, TapToCollectPopupName) = (record.free_text, record.tap_to_collect, record.tap_to_collect_popup_name);
        (ChainID, ChainIndex) = (record.chain_id, record.chain_index);
    }

    /// <summary>A use is counted.</summary>
    public event Action? OnGranted;

    public string ID { get; protected set; } = "";
    public string? BundleID { get; }
    public string BackupBundleID { get; }
    public PrizeBundle Bundle { get; }
    public PrizeBundle BackupBundle { get; }
    public string? DisplayName { get; }
    public string? ItemID { get; }
    public string? StoreID { get; }

    /// <summary>The group of players for which the store has its prices.</summary>
    public string SegmentID { get; }

    /// <summary>The store's section.</summary>
    public string? TagType { get; }
    public string? StoreType { get; }
    public PromotionItemOfferType OfferType { get; }
    public string? VCMultipliersID { get; }
    public Triggers Triggers { get; }
    public List<Dictionary<string, object?>> DynamicImages { get; }

    /// <summary>In force now. The first one is the price.</summary>
    public Dictionary<string, long> VirtualCurrencyPrices { get; }

    /// <summary>What the player has of the currencies that the offer shows.</summary>
    public Dictionary<string, long> VCBalance { get; private set; } = [];

    public bool IsAd { get; }
    public bool IsBanner { get; }
    public bool IsTask { get; }
    public bool IsDaily { get; }

    /// <summary>0: as often as one likes.</summary>
    public int Availability { get; }
    public int Usages { get; private set; }
    public int Views { get; private set; }
    public int ViewsLimit { get; }
    public bool IsViewLimited => ViewsLimit > 0;
    public int SalePercent { get; }
    public int SaleOldAmount { get; }
    public string? ItemIDBeforeDiscount { get; }
    public string? BuyButtonText { get; }
    public string? FreeText { get; }

    public bool HasBadge { get; }
    public bool BadgeOnRight { get; }
    public bool IsPersistentBadge { get; }
    public string BadgeTab { get; }
    public bool ShowTimer { get; }
    public bool ShowCounter { get; }
    public bool ShowProgressBar { get; }
    public bool HideCloseButton { get; }
    public string? PopupName { get; }
    public bool HasURL { get; }
    public string? URL { get; }
    public bool TapToCollect { get; }
    public string? TapToCollectPopupName { get; }

    /// <summary>The lowest at which it can be had.</summary>
    public int Level { get; }
    public long CacheVersion { get; }
    public string? ChainID { get; }
    public int ChainIndex { get; }

    /// <summary>Waits for an earlier one of its chain.</summary>
    public bool IsChainLocked { get; set; }

    /// <summary>Opens a screen of its own, for which popups have to close.</summary>
    public bool IsContainingClosingItem { get; protected set; } = true;

    public LoyaltyReward? LoyaltyReward { get; private set; }

    /// <summary>The price's currency.</summary>
    public string VirtualCurrency => VirtualCurrencyPrices.Count == 0 ? "" : VirtualCurrencyPrices.First().Key;

    protected DateTime Now => host.Clock.Provider.GetUtcNow().UtcDateTime;

    /// <param name="totalPurchases">Of the whole offer.</param>
    public virtual bool IsAvailable(int playerLevel, int totalPurchases) =>
        IsActive
        && (HasBadge || StoreType is not (PromotionTypeDescription.GENERAL or PromotionTypeDescription.PACK))
        && playerLevel >= Level
        && !IsChainLocked;

    public CatalogItem? GetCatalogBundle(Catalog catalog) => ShopBundles.Find(catalog, StoreType, BundleID, Bundle);

    public CatalogItem? GetCatalogBackupBundle(Catalog catalog) => ShopBundles.Find(catalog, StoreType, BackupBundleID, BackupBundle);

    /// <summary>What the player gets of it now: the prize, or its backup where that can't be given.</summary>
    public CatalogItem? GetActiveBundle(Catalog catalog) =>
        GetCatalogBundle(catalog) is { } prize && catalog.ValidatePrize(prize) ? prize : GetCatalogBackupBundle(catalog);

    public void SetVCBalance(Dictionary<string, long> balance) => VCBalance = balance;

    public void SetVCBalance(string currency, long amount) => VCBalance[currency] = amount;

    protected virtual void SetId(ServerStoreItem record) => ID = record.id ?? "";

    private static DateTime ReadTime(string? text) => DateTime.ParseExact(
        text ?? "", Dates.SERVER_DATE_FORMAT, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);

    private string FindSegment() =>
        ID.Length > 0 && StoreID?.Contains(ID, StringComparison.Ordinal) == true ? StoreID.Replace(ID + "_", "", StringComparison.Ordinal) : "";
}
