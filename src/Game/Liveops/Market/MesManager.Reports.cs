using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>What is reported of a market. Each of its goods is a step on the way to the last one.</summary>
public abstract partial class MesManager
{
    private const string TABLE = "mes";
    private const string ANALYTICS_JOINED = "mes_event_joined", ANALYTICS_LOGIN_STATUS = "mes_login_status";
    private const string ANALYTICS_COLLECTED = "mes_collected", ANALYTICS_POPUP_OPENED = "mes_popup_opened", ANALYTICS_USED = "mes_used";
    private const string ANALYTICS_REWARD_COLLECTED = "mes_reward_collected", ANALYTICS_FINAL_REWARD_COLLECTED = "final_reward_collected";
    private const string ANALYTICS_NEW_MISSION_STARTED = "mes_new_mission_started";
    private const string ALL_PLAYERS = "default";

    private bool loginEventSent;

    /// <summary>For others who give its tokens; nothing while there is nothing to buy.</summary>
    /// <param name="coming">Tokens that aren't credited yet.</param>
    internal Dictionary<string, string>? DescribeProgress(long coming)
    {
        List<ShopItem> goods = Goods;
        if (Event == null || goods.Find(good => !good.IsUsedUp) is not { } next)
            return null;

        IEnumerable<(string Key, object? Value)> details =
        [
            ("event_id", Event.Id), .. Times, .. Classify(next), ("offer_id", next.ID), ("consecutive_mes_index", 1),
            ("current_balance", coming + Player.GetCurrency(currencyID)), ("max_step", goods.Count), ("current_step", FindStep(goods)),
            ("price_type", currencyID), ("event_goal", next.VirtualCurrencyPrices[currencyID]),
        ];
        return details.Where(detail => detail.Value != null)
            .Select(detail => (detail.Key, Value: Convert.ToString(detail.Value, CultureInfo.InvariantCulture)!))
            .Concat(DescribeReward(next, multipliersId: null).Select(prize => (prize.Key, prize.Value))).ToDictionary();
    }

    internal void ReportTokens(long amount, string source, string configuration) => Send(
        ANALYTICS_COLLECTED, amount: amount,
        source: Json.Write(new Dictionary<string, string> { ["source"] = source, ["event_configuration"] = configuration }));

    private void ReportVisit(bool isFirstTime)
    {
        if (isFirstTime && FindStep(Goods) == 1)
            Send(ANALYTICS_JOINED);
        if (!loginEventSent)
            Send(ANALYTICS_LOGIN_STATUS);
        loginEventSent = true;
    }

    private void ReportPurchase(ShopItem good)
    {
        Send(ANALYTICS_USED, good);
        Send(ANALYTICS_REWARD_COLLECTED, good);
        if (Goods.Exists(other => !other.IsUsedUp))
            Send(ANALYTICS_NEW_MISSION_STARTED);
        else
            Send(ANALYTICS_FINAL_REWARD_COLLECTED, good);
    }

    /// <param name="good">That it is about; the next one, if none is given.</param>
    private void Send(string name, ShopItem? good = null, long amount = 0, string? source = null)
    {
        List<ShopItem> goods = Goods;
        good ??= goods.Find(each => !each.IsUsedUp);
        if (Event == null || good == null)
            return;

        // What has just been bought is the step before.
        int step = FindStep(goods);
        int current = name is ANALYTICS_USED or ANALYTICS_REWARD_COLLECTED or ANALYTICS_FINAL_REWARD_COLLECTED ? step - 1 : step;
        Reports.Send(TABLE, name,
        [
            ("mes_event_id", Event.Id), .. Times, ("mes", currencyID), ("amount", amount), ("mes_location", 0),
            ("offer_id", good.ID), ("price_type", currencyID), ("total_index", goods.Count), ("total_event_missions", goods.Count),
            ("current_index_mission", current), ("total_index_missions", goods.Count), ("current_event_mission", step), ("source", source),
            .. Classify(good), ("price", good.VirtualCurrencyPrices[currencyID]), ("consecutive_mes_index", 1),
            ("mission_reward", Json.Write(DescribeReward(good, multipliersId: null))),
            ("final_reward", Json.Write(DescribeReward(goods[^1], multipliersId: null))),
            ("mission_reward_with_multiplier", Json.Write(DescribeReward(good, good.VCMultipliersID))),
            ("final_reward_with_multiplier", Json.Write(DescribeReward(goods[^1], goods[^1].VCMultipliersID))),
            ("mes_status", Json.Write(new Dictionary<string, string> { ["current"] = Write(current), ["max"] = Write(goods.Count) })),
            ("total_index_mes_missions", Json.Write(new Dictionary<string, long> { [currencyID] = goods.Count })),
            ("total_index_mes_points", Json.Write(new Dictionary<string, long> { [currencyID] = goods.Sum(each => each.VirtualCurrencyPrices[currencyID]) })),
        ]);
    }

    /// <summary>For which players it is, and what: the second part of its picture's address, where there is one.</summary>
    private static (string, object?)[] Classify(ShopItem good)
    {
        string segment = good.SegmentID;
        bool isForSome = segment.Length > 0 && segment != ALL_PLAYERS;
        string? picture = good.DynamicImages.FirstOrDefault()?.GetValueOrDefault("image_address") as string;
        return
        [
            ("mes_type", picture?.Split('/').ElementAtOrDefault(1)), ("segment_id", segment.Length > 0 ? segment : null),
            ("segment_id_event", isForSome ? segment : ALL_PLAYERS), ("segment_id_event_source", isForSome ? "current_mission" : "fallback"),
        ];
    }

    /// <summary>From 1 on; one more than there are when all is bought.</summary>
    private static int FindStep(List<ShopItem> goods) => 1 + goods.Count(good => good.IsUsedUp);

    private Dictionary<string, string> DescribeReward(ShopItem good, string? multipliersId) => good.GetCatalogBundle(Frame.Catalog) is { } prize
        ? PrizeManager.CreatePrizeAnalyticsDict(prize.ResolvePrizes(multipliersId, Player.GetLevel(), 1), includeGiftPrizes: false) : [];

    private (string, object?)[] Times =>
    [
        ("event_start_time", Dates.GetAnalyticsTimestamp(Event!.StartDate)), ("event_end_time", Dates.GetAnalyticsTimestamp(Event.EndDate)),
    ];

    private static string Write(int number) => number.ToString(CultureInfo.InvariantCulture);
}
