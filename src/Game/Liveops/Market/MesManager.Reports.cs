using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports of a market. Each item is a step on the way to the last one; in a chain of offers, each offer has steps of its own.</summary>
public abstract partial class MesManager
{
    private const string TABLE = "mes";
    private const string ANALYTICS_JOINED = "mes_event_joined", ANALYTICS_LOGIN_STATUS = "mes_login_status";
    private const string ANALYTICS_COLLECTED = "mes_collected", ANALYTICS_POPUP_OPENED = "mes_popup_opened", ANALYTICS_USED = "mes_used";
    private const string ANALYTICS_REWARD_COLLECTED = "mes_reward_collected", ANALYTICS_FINAL_REWARD_COLLECTED = "final_reward_collected";
    private const string ANALYTICS_NEW_MISSION_STARTED = "mes_new_mission_started";
    private const string ALL_PLAYERS = "default", TASK = "task";

    /// <summary>Precedes the number of the part when an offer is sold in several parts.</summary>
    private const string PART = "_p";

    private bool isNew, loginEventSent;

    /// <summary>Returns the market's progress, for reports of features that give its tokens; null when there is nothing left to buy.</summary>
    /// <param name="coming">Tokens that aren't credited yet.</param>
    internal Dictionary<string, string>? DescribeProgress(long coming)
    {
        if (Event == null || FindNext() is not { } next)
            return null;

        IEnumerable<(string Key, object? Value)> details =
        [
            ("event_id", Event.Id), .. Times, .. Classify(next), ("offer_id", NameOffer(next)), ("consecutive_mes_index", next.ChainIndex + 1),
            ("current_balance", coming + Player.GetCurrency(currencyID)), ("max_step", FindSteps(next).Count), ("current_step", FindStep(next)),
            ("price_type", FindPriceType(next)), ("event_goal", FindPrice(next)), .. DescribeTask(next, isEarly: false),
        ];
        return details.Where(detail => detail.Value != null).Select(detail => (detail.Key, Value: Write(detail.Value!)))
            .Concat(DescribeReward(next, multipliersId: null).Select(prize => (prize.Key, prize.Value))).ToDictionary();
    }

    internal void ReportTokens(long amount, string source, string configuration) => Send(
        ANALYTICS_COLLECTED, amount: amount,
        source: Json.Write(new Dictionary<string, string> { ["source"] = source, ["event_configuration"] = configuration }));

    /// <summary>Waits for the items, because the store may not have answered when the market opened.</summary>
    private void ReportVisit()
    {
        if (FindNext() is not { } next)
            return;

        if (isNew && FindStep(next) == 1)
            Send(ANALYTICS_JOINED);
        if (!loginEventSent)
            Send(ANALYTICS_LOGIN_STATUS);
        (isNew, loginEventSent) = (false, true);
    }

    /// <summary>Reports that an offer was shown in a popup of its own.</summary>
    private void ReportOffer(ShopItem offer)
    {
        if (Belongs(offer))
            Send(ANALYTICS_POPUP_OPENED, offer);
    }

    private void ReportTask(MultiOfferItem task)
    {
        if (Belongs(task))
            Send(TaskInOfferReports.COMPLETED_EARLY, task);
    }

    private void ReportPurchase(ShopItem good)
    {
        Send(ANALYTICS_USED, good);
        Send(ANALYTICS_REWARD_COLLECTED, good);
        if (FindStep(good) > FindSteps(good).Count)
            Send(ANALYTICS_FINAL_REWARD_COLLECTED, good);
        if (FindNext() is { } next)
            Send(ANALYTICS_NEW_MISSION_STARTED, next);
    }

    /// <param name="good">The item in question; null for the next one.</param>
    private void Send(string name, ShopItem? good = null, long amount = 0, string? source = null)
    {
        good ??= FindNext();

        // An item that is earned by a task neither costs tokens nor brings any.
        if (Event == null || good == null || (IsTask(good) && name is (ANALYTICS_USED or ANALYTICS_COLLECTED)))
            return;

        List<ShopItem> all = Goods, steps = FindSteps(good);
        ShopItem last = good is MultiOfferItem ? steps.MaxBy(item => item is MultiOfferItem { SectionId: var place } ? place : 0)! : good;

        // Reports of a purchase are about the step that it has completed, which is the one before the current step.
        int step = FindStep(good);
        bool isPurchase = name is ANALYTICS_USED or ANALYTICS_REWARD_COLLECTED or ANALYTICS_FINAL_REWARD_COLLECTED;
        int current = isPurchase && !(name == ANALYTICS_USED && good.IsRealMoney()) ? step - 1 : step;
        long? price = FindPrice(good);
        (string? At, object? Most) status = steps.Count > 1 ? (Write(current), steps.Count) : (Write(Player.GetCurrency(currencyID)), price);
        List<ShopItem> sameTurn = all.FindAll(item => item.ChainIndex == good.ChainIndex);
        Dictionary<string, List<long>> prices = sameTurn.Where(item => EventCurrencies.Find(item.VirtualCurrency) != null)
            .GroupBy(item => item.VirtualCurrency)
            .ToDictionary(group => group.Key, group => group.Select(item => item.VirtualCurrencyPrices[group.Key]).ToList());
        Reports.Send(TABLE, name,
        [
            ("mes_event_id", Event.Id), .. Times, ("mes", currencyID), ("amount", amount),
            ("mes_location", isPurchase && good is MultiOfferItem section ? section.SectionId : 0),
            ("offer_id", NameOffer(good)), ("price_type", FindPriceType(good)), ("total_index", all.DistinctBy(NameWithoutPart).Count()),
            ("total_event_missions", all.Count), ("current_index_mission", current), ("total_index_missions", sameTurn.Count),
            ("current_event_mission", step + all.Count(item => item.ChainIndex < good.ChainIndex)), ("source", source),
            .. Classify(good), ("price", price), ("consecutive_mes_index", good.ChainIndex + 1),
            .. DescribeTask(good, isEarly: name == TaskInOfferReports.COMPLETED_EARLY),
            ("mission_reward", Json.Write(DescribeReward(good, multipliersId: null))),
            ("final_reward", Json.Write(DescribeReward(last, multipliersId: null))),
            ("mission_reward_with_multiplier", Json.Write(DescribeReward(good, good.VCMultipliersID))),
            ("final_reward_with_multiplier", Json.Write(DescribeReward(last, last.VCMultipliersID))),
            ("mes_status",
                Json.Write(new Dictionary<string, string?> { ["current"] = status.At, ["max"] = status.Most == null ? null : Write(status.Most) })),
            ("total_index_mes_missions", Json.Write(prices.ToDictionary(each => each.Key, each => each.Value.Count))),
            ("total_index_mes_points", Json.Write(prices.ToDictionary(each => each.Key, each => each.Value.Sum()))),
        ]);
    }

    /// <summary>The item's player segment, and its type: the second part of its picture's address, if there is one.</summary>
    private (string, object?)[] Classify(ShopItem good)
    {
        string? picture = good.DynamicImages.FirstOrDefault()?.GetValueOrDefault("image_address") as string;

        // An item without a segment can belong to an offer that has one.
        string? ofOffer = IsForSome(good) ? null : Goods.Find(other => IsForSome(other) && IsOfSameOffer(other))?.SegmentID;
        return
        [
            ("mes_type", picture?.Split('/').ElementAtOrDefault(1)), ("segment_id", good.SegmentID.Length > 0 ? good.SegmentID : null),
            ("segment_id_event", IsForSome(good) ? good.SegmentID : ofOffer ?? ALL_PLAYERS),
            ("segment_id_event_source", IsForSome(good) ? "current_mission" : ofOffer == null ? "fallback" : "event_scan"),
        ];

        static bool IsForSome(ShopItem item) => item.SegmentID is not ("" or ALL_PLAYERS);

        bool IsOfSameOffer(ShopItem other) => string.IsNullOrEmpty(good.ChainID)
            ? good is MultiOfferItem section && other is MultiOfferItem another && another.MultiOfferId == section.MultiOfferId
            : other.ChainID == good.ChainID;
    }

    private static (string, object?)[] DescribeTask(ShopItem good, bool isEarly) =>
        good is MultiOfferItem { TaskMission: { } task } ? TaskInOfferReports.Describe(task, isEarly) : [];

    private ShopItem? FindNext() => Goods.Find(good => !good.IsUsedUp && !good.IsChainLocked && !good.IsExpired);

    /// <summary>Returns all items that are available together with this one.</summary>
    private List<ShopItem> FindSteps(ShopItem good) => Goods.FindAll(
        other => string.IsNullOrEmpty(good.ChainID)
            ? string.IsNullOrEmpty(other.ChainID) : (other.ChainID, other.ChainIndex) == (good.ChainID, good.ChainIndex));

    /// <summary>Counted from 1; one more than the number of steps when everything is bought.</summary>
    private int FindStep(ShopItem good) => 1 + FindSteps(good).Count(other => other.IsUsedUp);

    private static bool IsTask(ShopItem good) => good is MultiOfferItem { TaskMission: not null };

    private static string FindPriceType(ShopItem good) => IsTask(good) ? TASK : good.VirtualCurrency;

    /// <summary>Null when the item is earned by a task.</summary>
    private static long? FindPrice(ShopItem good) => IsTask(good) ? null : good.VirtualCurrencyPrices.GetValueOrDefault(good.VirtualCurrency);

    private static string NameOffer(ShopItem good) => good is MultiOfferItem { MultiOfferId: var offer } ? offer : good.ID;

    private static string NameWithoutPart(ShopItem good)
    {
        int end = good.ID.LastIndexOf(PART, StringComparison.Ordinal);
        return end >= 0 && int.TryParse(good.ID.AsSpan(end + PART.Length), CultureInfo.InvariantCulture, out _) ? good.ID[..end] : good.ID;
    }

    private Dictionary<string, string> DescribeReward(ShopItem good, string? multipliersId) => good.GetCatalogBundle(Frame.Catalog) is { } prize
        ? PrizeManager.CreatePrizeAnalyticsDict(prize.ResolvePrizes(multipliersId, Player.GetLevel(), 1), includeGiftPrizes: false) : [];

    private (string, object?)[] Times =>
    [
        ("event_start_time", Dates.GetAnalyticsTimestamp(Event!.StartDate)), ("event_end_time", Dates.GetAnalyticsTimestamp(Event.EndDate)),
    ];

    private static string Write(object value) => Reports.WriteValue(value);
}
