using System.Globalization;
using Kestrane.Tarnhold;

namespace Kestrane.Tolvik;

/// <summary>The analytics events about the island's buildings.</summary>
public sealed partial class Island
{
    public static void SendErrorEvent(string eventName, string errorMessage) =>
        Send(new Dictionary<string, string> { ["table"] = "error", ["event"] = eventName, ["error_message"] = errorMessage });

    /// <param name="item">The building that was finished last.</param>
    public void SendIslandCompleteEvent(PlayerIslandItem item) =>
        SendEvent("island_completed", item);

    private static void Send(Dictionary<string, string> payload) => EventsManager.Instance.SendEvent(payload);

    private static string Text(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);

    private void SendEvent(string name, PlayerIslandItem item, string buttonId = "")
    {
        Dictionary<string, string> payload = DescribeEvent(name, item);
        if (name is "item_completed" or "item_repair")
        {
            if (buttonId != "")
                payload["button_id"] = buttonId;
            payload["is_all_button"] = buttonId != "" ? "1" : "0";
        }

        Send(payload);
    }

    private Dictionary<string, string> DescribeEvent(string name, PlayerIslandItem item)
    {
        IslandItem offered = FindItem(item.Id)!;
        IslandItem[] remaining = [.. IslandItems.Where(other => FindPlayerItem(other.Id) == null)];
        var payload = new Dictionary<string, string>
        {
            ["table"] = "island",
            ["event"] = name,
            ["item_id"] = item.Id,
            ["remaining_buildTime"] = Text(item.RemainingBuildTime),
            ["item_CN_cost"] = Text(GetPaidPrice(offered)),
            ["item_GM_complete_cost"] = Text(item.FinishNowPrice[Currencies.GEMS]),
            ["island_total_price"] = Text(IslandItems.Sum(GetPaidPrice)),
            ["island_remaining_cost"] = Text(remaining.Sum(other => other.CoinPrice)),
            ["build_start_time"] = Text(item.BuildStartTime),
            ["item_total_build_time"] = Text(offered.BuildDuration),
            ["boost_duration"] = Text(offered.BoostDuration),
            ["boost_speed"] = Text(offered.BoostSpeed),
            ["boost_start_time"] = Text(item.BoostStartTime),
            ["item_boosts_count"] = Text(item.Boosts),
            ["item_in_boost"] = item.InBoost.ToString(),
            ["finish_now_minute_price"] = Text(offered.FinishNowMinutePrice),
            ["remaining_items"] = Text(remaining.Length)
        };

        if (remaining.MinBy(other => other.CoinPrice) is { } cheapest)
            payload["cheapest_build"] = cheapest.Id;
        if (offered.Rewards.TryGetValue(Currencies.STARS, out long stars))
            payload["item_xp"] = Text(stars);
        if (offered.Rewards.TryGetValue(Currencies.STEPS, out long steps))
            payload["item_st"] = Text(steps);

        payload["is_island_boom"] = Discount > 0f ? "1" : "0";
        return payload;
    }
}
