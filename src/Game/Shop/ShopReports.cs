using System.Globalization;
using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Currencies;
using static Kestrane.Tarnhold.ShopManager;

namespace Kestrane.Tarnhold;

/// <summary>Reports about the store and offers. All reports from the opening of an offer until the player leaves it share one popup id.</summary>
internal sealed class ShopReports(ShopManager shop, Player player, Catalog catalog, GameHost host)
{
    public const string LAST_CHANCE_OF_PASS = "SeasonPassLastChanceTicket", GRANTED = "shop_item_granted";
    private const string TABLE = "offers", PURCHASES = "Purchases";
    private const string OPENED = "offer_popup_opened", CLOSED = "offer_popup_closed", STORE_OPENED = "store_opened";

    private static readonly (string Code, string Key)[] currenciesKeys =
    [
        (COINS, "coins_reward"), (GEMS, "gems_reward"), (STEPS, "moves_reward"), (MARKET_A, "mes_a_reward"), (MARKET_B, "mes_b_reward"),
        (MARKET_C, "mes_c_reward"), (MARKET_D, "mes_d_reward"), (MARKET_E, "mes_e_reward"), (MARKET_F, "mes_f_reward"),
    ];

    private string popupId = "";

    public event Action<ShopItem>? OnOfferOpened;

    /// <summary>Why the present offer was opened.</summary>
    public PopupOpenSource Source { get; set; }

    /// <summary>Describes the state of the market that uses a currency, for reports. Set by the markets' feature.</summary>
    public Func<string, Dictionary<string, string>?>? DescribeMarket { get; set; }

    /// <summary>The prizes of the season pass's last chance depend on the season, so its feature sets them.</summary>
    public IReadOnlyDictionary<string, object?>? SeasonPassLastChancePrizes { get; set; }

    /// <summary>The source to report for an offer that opens again after the player was told that a currency is missing.</summary>
    public static PopupOpenSource FindSource(ShopItem item) =>
        item.VirtualCurrency == GEMS ? PopupOpenSource.out_of_gems : PopupOpenSource.out_of_coins;

    /// <summary>Completes the next time the popup closes, and tells what closed it.</summary>
    public static Task<PopupCloseSource> WaitForClose(Ombrix.PopUp popup)
    {
        var closed = new TaskCompletionSource<PopupCloseSource>();
        popup.OnDeactivateClose += Close;
        return closed.Task;

        void Close(bool isClosedByPlayer)
        {
            popup.OnDeactivateClose -= Close;

            PopupCloseSource source = isClosedByPlayer ? PopupCloseSource.x_button
                : popup is Ombrix.CommercialPopup { HasRunOut: true } ? PopupCloseSource.None : PopupCloseSource.purchase;

            // All other handlers of the event run first.
            Tasks.EndForNextFrame(() => closed.TrySetResult(source));
        }
    }

    public void SendOpened(ShopItem item, PopupOpenSource source, bool? isLiteModeOffer = null)
    {
        if (popupId.Length == 0)
        {
            popupId = Texts.HashString(host.Clock.Provider.GetLocalNow().ToString(CultureInfo.InvariantCulture));
            Source = source;
        }

        Send(OPENED, item, ("source", source), ("is_lite_mode", isLiteModeOffer));
        OnOfferOpened.Raise(item);
    }

    public void SendClosed(ShopItem item, PopupCloseSource source)
    {
        Send(CLOSED, item, ("action_taken", source));
        if (source != PopupCloseSource.purchase)
            (popupId, Source) = ("", PopupOpenSource.None);
    }

    public void SendStoreOpened(StoreOpenSource source, ShopItem? item = null, string section = "", string topBarId = "", bool isSwiped = false)
    {
        popupId = "";
        Send(
            STORE_OPENED, item, ("source", source), ("store_section", section), ("top_bar_clicked", topBarId.Length > 0 ? topBarId : null),
            ("swipe_ind", $"{isSwiped}"));
    }

    public void SendPurchase(string name, ShopItem item, string? transactionId, string paymentMethod) => Send(
        name, item, ("source", Source), ("payment_method", paymentMethod), ("transaction_id", transactionId),
        ("event_unique_id", string.IsNullOrEmpty(transactionId) ? null : $"{name}_{transactionId}"));

    /// <summary>If a key occurs twice, the later value is sent.</summary>
    public void Send(string name, ShopItem? item, params IEnumerable<(string Key, object? Value)> details)
    {
        try
        {
            Reports.Send(TABLE, name,
            [
                .. item == null ? [] : Describe(item, name), ("error_text", ""), ("swipe_ind", $"{false}"), ("store_section", ""),
                ("source", name == CLOSED ? null : PopupOpenSource.None), ("popup_id", name == STORE_OPENED ? null : popupId),
                ("purchase_counter", player.statistics.TryGetValue(PURCHASES, out int purchases) ? purchases : null),
                .. details, ("source", shop.IsLiteMode ? "lite_mode" : null),
            ]);
        }
        catch (Exception failure)
        {
            host.Report("send event: " + failure.Message, failure);
        }
    }

    private IEnumerable<(string Key, object? Value)> Describe(ShopItem item, string name)
    {
        CatalogItem? bundle = shop.GetActiveBundle(item);
        Dictionary<string, long> currencies = GetBundlePrize(bundle, item.VCMultipliersID, player.GetLevel());
        (string code, long price) = item.VirtualCurrencyPrices.First();
        bool isReal = code == REAL_MONEY;
        return
        [
            ("price_type", item.IsAd ? "RV" : item.IsTask ? "Task" : code == GEMS && price == 0 ? "Free" : code),
            .. currenciesKeys.Where(key => currencies.ContainsKey(key.Code)).Select(key => (key.Key, (object?)currencies[key.Code])),
            ("reward", Json.Write(PrizeManager.CreatePrizeAnalyticsDict(FindPrizes(bundle), includeGiftPrizes: false))),
            ("impression_uuid", item.BundleID), ("impression_uuid_v2", item.Bundle.IsEmpty() ? null : item.Bundle.ToString()),
            ("currency", item.Currency), ("item_id", item.ItemID), ("start_time", Dates.GetAnalyticsTimestamp(item.StartTime)),
            ("end_time", Dates.GetAnalyticsTimestamp(item.EndTime)),
            ("timer", (item.EndTime - host.Clock.Provider.GetUtcNow().UtcDateTime).ToString("c")),
            ("offer_id", item is MultiOfferItem { MultiOfferId: var offer } ? offer : item.StoreID), ("segment_id", item.SegmentID),
            ("local_price", isReal ? item.LocalizedRealMoneyPriceString : null),
            ("local_price_numeric", isReal ? item.LocalizedRealMoneyPrice : null),
            ("price", isReal ? item.PriceBeforeConversion : item.IsTask ? 0L : price),
            ("gift_reward", bundle?.GetBundleItemByType(GIFT) == null
                ? null : Json.Write(catalog.ItemRewardsForAnalytics(bundle, "", player.GetLevel(), 1))),
            .. item is MultiOfferItem section ? DescribeSection(section, name) : [], .. DescribeTokens(item),
        ];
    }

    private IReadOnlyDictionary<string, object?> FindPrizes(CatalogItem? bundle) =>
        bundle?.GetBundleItemByType(LAST_CHANCE_OF_PASS) != null && SeasonPassLastChancePrizes is { } prizes ? prizes
            : bundle?.ResolvePrizes("", player.GetLevel(), 1) ?? [];

    /// <summary>An offer belongs to a market if any of its sections is paid with that market's currency.</summary>
    private IEnumerable<(string Key, object? Value)> DescribeTokens(ShopItem item)
    {
        if (shop.GetShop.GetOffer(item).Select(each => EventCurrencies.Find(each.VirtualCurrency))
            .FirstOrDefault(found => found != null) is not { } tokens)
            return [];

        Dictionary<string, string>? market = DescribeMarket?.Invoke(tokens);
        return
        [
            ("mes_event_id", item.ID), ("mes_reward", Json.Write(Wrap(market))),
            ("mes_status", market == null
                ? null : Json.Write(Wrap(new() { ["current"] = market["current_balance"], ["max"] = market.GetValueOrDefault("event_goal", "") }))),
        ];

        Dictionary<string, Dictionary<string, string>> Wrap(Dictionary<string, string>? details) =>
            details == null ? [] : new() { [tokens] = details };
    }

    private IEnumerable<(string Key, object? Value)> DescribeSection(MultiOfferItem section, string name)
    {
        List<MultiOfferItem> all = shop.GetShop.GetMultiOfferItems(section.MultiOfferId);
        return
        [
            ("multi_offer_item_section_id", section.SectionId), ("multi_offer_number_of_items", all.Count),
            .. name switch
            {
                OPENED => [("contains_blocker", OfferSections.HasBlockers(all)),
                    ("activated_items", string.Join(',', OfferSections.GetActiveItemsSectionIds(all)))],
                GRANTED => [("is_blocker_item", section.IsBlocker), ("choice_group", section.ChoiceGroup),
                    ("unlocked_items", BuildUnlockedItemsJson(section, all))],
                _ => Array.Empty<(string, object?)>(),
            },
        ];
    }

    /// <summary>The sections that this blocker opens, each with its kind of price.</summary>
    private static string BuildUnlockedItemsJson(MultiOfferItem blockerItem, List<MultiOfferItem> all) => Json.Write(
        (blockerItem.IsBlocker ? blockerItem.UnblockItems : []).Select(id => all.Find(item => item.SectionId == id)).OfType<MultiOfferItem>()
            .DistinctBy(item => item.ID).ToDictionary(item => item.ID, item => new Dictionary<string, string> { ["type"] = GetItemPriceType(item) }));
}
