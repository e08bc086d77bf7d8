using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>An item in the store, or an offer: its prizes, its price, and whether the player can buy it now.</summary>
public partial class ShopItem
{
    private readonly GameHost host;
    private readonly CancellationToken untilClosed;

    /// <param name="catalogItem">The item's prizes, if they are known.</param>
    /// <param name="untilClosed">Cancels the item's timers when the store closes.</param>
    /// <exception cref="FormatException">A time in the record can't be read.</exception>
    public ShopItem(ServerStoreItem record, CatalogItem? catalogItem, GameHost host, CancellationToken untilClosed = default)
    {
        (Record, this.host, this.untilClosed) = (record, host, untilClosed);
        (StartTime, EndTime) = (ReadTime(record.start_time), ReadTime(record.end_time));
        if (!string.IsNullOrEmpty(record.daily_end_time))
            DailyTimeEnds = ReadTime(record.daily_end_time);
        VirtualCurrencyPrices = new Dictionary<string, long>(Entry.VirtualCurrencyPrices);
        Triggers = new Triggers(record.triggers);
        DynamicImages = record.images ?? [];
        if (catalogItem != null)
            TagType = catalogItem.Tags.FirstOrDefault() ?? "";

        (Usages, Views, SecondsRemaining) = (record.usages, record.views, record.seconds_remaining);
        (SecondsRemainingCooldown, InCooldown) = (record.seconds_remaining_cooldown, record.in_cooldown);
        UpdateActiveState();
        WaitForEnd();
        if (InCooldown)
            WaitForCooldown();
        if (TimeLimited)
            CheckPersonalTimer();
    }

    public event Action? OnGranted;

    public string ID => Record.id ?? "";
    public string? BundleID => Record.bundle_id;
    public string BackupBundleID => Record.backup_bundle_id ?? "";
    public PrizeBundle Bundle => Record.prize_bundle;
    public PrizeBundle BackupBundle => Record.backup_prize_bundle;
    public string? DisplayName => Record.display_name;
    public string? ItemID => Entry.ItemId;
    public string? StoreID => Entry.StoreId;

    /// <summary>The group of players to which the store's prices apply.</summary>
    public string SegmentID =>
        ID.Length > 0 && StoreID?.Contains(ID, StringComparison.Ordinal) == true ? StoreID.Replace(ID + "_", "", StringComparison.Ordinal) : "";

    /// <summary>The section of the store.</summary>
    public string? TagType { get; }
    public string? StoreType => Record.type;
    public PromotionItemOfferType OfferType => PromotionItemPurchaseTypeHelper.GetPurchaseType(Record.offer_type);
    public string? VCMultipliersID => Record.vcmultipliers_id;
    public Triggers Triggers { get; }
    public List<Dictionary<string, object?>> DynamicImages { get; }

    /// <summary>The current prices. The first one applies.</summary>
    public Dictionary<string, long> VirtualCurrencyPrices { get; }

    /// <summary>The player's balances of the currencies that the offer shows.</summary>
    public Dictionary<string, long> VCBalance { get; private set; } = [];

    public bool IsAd => Record.is_ad;
    public bool IsBanner => Record.is_banner;
    public bool IsTask => Record.is_task;
    public bool IsDaily => Record.is_daily;

    /// <summary>How many times the item can be bought; 0 for no limit.</summary>
    public int Availability => Limits.availability;
    public int Usages { get; private set; }
    public int Views { get; private set; }
    public int ViewsLimit => Limits.views_limit;
    public bool IsViewLimited => ViewsLimit > 0;
    public int SalePercent => Limits.sale_percent;
    public int SaleOldAmount => Limits.sale_old_amount;
    public string? ItemIDBeforeDiscount => Limits.item_id_before_discount;
    public string? BuyButtonText => Record.buy_button_text;
    public string? FreeText => Record.free_text;

    public bool HasBadge => Record.has_badge;
    public bool BadgeOnRight => Record.badge_on_right;
    public bool IsPersistentBadge => Record.is_persistent_badge;
    public string BadgeTab => string.IsNullOrEmpty(Record.badge_tab) ? "game" : Record.badge_tab;

    /// <summary>Whether to show a countdown. Offers without an end of their own end decades ahead, so they show none.</summary>
    public bool ShowTimer => Record.show_timer && SecondsToBeHad < A_YEAR_IN_SEC;
    public bool ShowCounter => Record.show_counter;
    public bool ShowProgressBar => Record.show_progress_bar;
    public bool HideCloseButton => Record.hide_close_button;
    public string? PopupName => Record.popup_name;
    public bool HasURL => Record.has_url;
    public string? URL => Record.url;

    /// <summary>Whether the offer only leads to a page or to the store, and has no prizes.</summary>
    public bool IsOnlyLink =>
        StoreType is PromotionTypeDescription.GENERAL or PromotionTypeDescription.SALE && Bundle.IsEmpty() && string.IsNullOrEmpty(BundleID);

    public bool TapToCollect => Record.tap_to_collect;
    public string? TapToCollectPopupName => Record.tap_to_collect_popup_name;

    /// <summary>The level from which the item can be bought.</summary>
    public int Level => Record.level;
    public long CacheVersion => Record.cache_version;
    public string? ChainID => Record.chain_id;
    public int ChainIndex => Record.chain_index;

    /// <summary>The item waits for an earlier one in its chain.</summary>
    public bool IsChainLocked { get; set; }

    /// <summary>The prize opens a screen of its own, for which popups have to close.</summary>
    public bool IsContainingClosingItem { get; protected set; } = true;

    public LoyaltyReward? LoyaltyReward { get; private set; }

    public string VirtualCurrency => VirtualCurrencyPrices.Count == 0 ? "" : VirtualCurrencyPrices.First().Key;

    /// <summary>Whether the item can't be had without a prize, because it brings nothing else.</summary>
    protected virtual bool NeedsPrize => true;
    protected ServerStoreItem Record { get; }
    protected DateTime Now => host.Clock.Provider.GetUtcNow().UtcDateTime;

    private ServerPlayFabStoreItem Entry => Record.playfab_store_item;
    private ServerCustomData Limits => Entry.CustomData;

    /// <param name="totalPurchases">The purchases of the whole offer.</param>
    public virtual bool IsAvailable(int playerLevel, int totalPurchases) =>
        IsActive
        && (HasBadge || StoreType is not (PromotionTypeDescription.GENERAL or PromotionTypeDescription.PACK))
        && playerLevel >= Level
        && !IsChainLocked;

    public CatalogItem? GetCatalogBundle(Catalog catalog) => ShopBundles.Find(catalog, StoreType, BundleID, Bundle);

    public CatalogItem? GetCatalogBackupBundle(Catalog catalog) => ShopBundles.Find(catalog, StoreType, BackupBundleID, BackupBundle);

    /// <summary>The item's prize bundle, or its backup bundle when the player can't get the first.</summary>
    public CatalogItem? GetActiveBundle(Catalog catalog) =>
        !isBackupGranted && GetCatalogBundle(catalog) is { } prize && catalog.ValidatePrize(prize) ? prize
            : GetCatalogBackupBundle(catalog) ?? (NeedsPrize ? null : catalog.NewCatalogItemFromBundle(new PrizeBundle()));

    public void SetVCBalance(Dictionary<string, long> balance) => VCBalance = balance;

    public void SetVCBalance(string currency, long amount) => VCBalance[currency] = amount;

    private static DateTime ReadTime(string? text) => Dates.ReadServerDate(text ?? "");
}
