using System.Globalization;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The analytics events of the island's page, with the state of the island.</summary>
public sealed partial class IslandsManager
{
    internal void SendBuildAllClickedEvent(string buttonId, int buildCount, int repairCount, long totalCoinsPaid) =>
        SendEvent("build_all_button_clicked", extraProperties: new()
        {
            ["button_id"] = buttonId,
            ["items_details"] = Json.Write(new { build = buildCount, repair = repairCount }),
            ["total_coins_paid"] = Text(totalCoinsPaid)
        });

    internal void SendBuildAllItemRewardEvent(string itemId, bool isRepair, string buttonId) => SendEvent(
        isRepair ? "Item_fix_reward_granted" : "Item_build_reward_granted", itemId, isAllButton: true,
        new() { ["button_id"] = buttonId });

    private static string Text(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);

    private void SendEvent(
        string name, string? itemId = null, bool? isAllButton = null, Dictionary<string, string>? extraProperties = null)
    {
        Tolvik.IslandItem[] remaining = [.. Island.IslandItems.Where(item => Island.FindPlayerItem(item.Id) == null)];
        var payload = new Dictionary<string, string>
        {
            ["table"] = "island",
            ["event"] = name,
            ["island_total_price"] = Text(Island.IslandItems.Sum(Island.GetPaidPrice)),
            ["island_remaining_cost"] = Text(remaining.Sum(item => item.CoinPrice)),
            ["remaining_items"] = Text(remaining.Length),
            ["ad_time"] = "0",
            ["isAdRewarded"] = bool.FalseString
        };

        if (remaining.MinBy(item => item.CoinPrice) is { } cheapest)
            payload["cheapest_build"] = cheapest.Id;
        if (itemId != null)
            Describe(itemId, payload);

        payload["source"] = "village";
        payload["items_status"] = Json.Write(Island.GetIslandItemsStatus());
        payload["is_island_boom"] = Island.Discount > 0f ? "1" : "0";
        if (isAllButton is { } isAll)
            payload["is_all_button"] = isAll ? "1" : "0";
        foreach ((string key, string value) in extraProperties ?? [])
            payload[key] = value;

        EventsManager.Instance.SendEvent(payload);
    }

    private void Describe(string itemId, Dictionary<string, string> payload)
    {
        if (Island.FindPlayerItem(itemId) is { } building)
        {
            payload["remaining_buildTime"] = Text(building.RemainingBuildTime);
            payload["item_GM_complete_cost"] = Text(building.FinishNowPrice[Currencies.GEMS]);
            payload["build_start_time"] = Text(building.BuildStartTime);
            payload["boost_start_time"] = Text(building.BoostStartTime);
            payload["item_boosts_count"] = Text(building.Boosts);
            payload["item_broken"] = building.Broken.ToString();
            payload["item_completed"] = building.Completed.ToString();
            payload["item_in_boost"] = building.InBoost.ToString();
        }

        payload["item_id"] = itemId;

        // The next island may be there already when a popup about the last building closes.
        if (Island.FindItem(itemId) is not { } item)
            return;

        payload["item_CN_cost"] = Text(Island.FindPlayerItem(itemId) == null ? Island.GetPrice(item) : Island.GetPaidPrice(item));
        payload["item_total_build_time"] = Text(item.BuildDuration);
        payload["boost_duration"] = Text(item.BoostDuration);
        payload["boost_speed"] = Text(item.BoostSpeed);
        payload["finish_now_minute_price"] = Text(item.FinishNowMinutePrice);
        payload["repair_cost"] = Text(Island.GetRepairPrice(item));
        if (item.Rewards.TryGetValue(Currencies.STARS, out long stars))
            payload["item_xp"] = Text(stars);
        if (item.Rewards.TryGetValue(Currencies.STEPS, out long steps))
            payload["item_st"] = Text(steps);
    }
}
