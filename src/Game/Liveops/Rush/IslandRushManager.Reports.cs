using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public sealed partial class IslandRushManager
{
    private const string TABLE = "island_rush";

    /// <summary>Reports that a popup was opened, together with the last prize of the rush.</summary>
    private void Report(string happening, CatalogItem? prize = null)
    {
        // The prize may be shown after the end of the run.
        if (Event is not { } rush)
            return;

        Dictionary<string, long> last = Frame.Catalog.ItemRewardsForAnalytics(
            Frame.Catalog.GetValidPrize(rush.Prizes[^1]), rush.vcMultipliersId, Player.GetLevel(), 1);
        Send(TABLE, happening,
            [.. Describe(rush), .. Describe(rush, prize), ("final_prize_reward", RewardsJson.ConvertToRewardsJson(last))]);
    }

    private void ReportGranted(CatalogItem prize)
    {
        // The player may take the prize after the end of the run.
        if ((Event ?? ended) is not { } rush)
        {
            Send(
                TABLE, "Island_rush_reward_granted",
                [("gift", FindGift(prize)), .. prize.GetVcsPrizes(null, 0, 1).Select(reward => ($"reward_{reward.Key}", (object?)reward.Value))]);
            return;
        }

        string? market = Frame.MarketTokens.Report(
            prize.GetVcsPrizes(rush.vcMultipliersId, Player.GetLevel(), 1), LiveopsID, rush.Id);
        Send(TABLE, "Island_rush_reward_granted", [.. Describe(rush), .. Describe(rush, prize), ("mes_reward", market)]);
    }

    private IEnumerable<(string Key, object? Value)> Describe(IslandRush rush)
    {
        string start = Dates.GetAnalyticsTimestamp(rush.StartDate), end = Dates.GetAnalyticsTimestamp(rush.EndDate);
        return
        [
            ("event_version", rush.Id), ("is_completed", $"{rush.IsComplete}"), ("score", rush.Score), ("prizes_length", rush.Prizes.Count),
            ("event_start_time", start), ("event_end_time", end), ("event_start_timestamp", start), ("event_end_timestamp", end),
            ("islandrush_user_event_id", Texts.HashString(Player.GetPlayFabId() + start + end)),
        ];
    }

    private IEnumerable<(string Key, object? Value)> Describe(IslandRush rush, CatalogItem? prize) => prize == null
        ? []
        :
        [
            .. prize.GetVcsPrizes(rush.vcMultipliersId, Player.GetLevel(), 1).Select(reward => ($"reward_{reward.Key}", (object?)reward.Value)),
            ("gift", FindGift(prize)),
        ];

    private static string? FindGift(CatalogItem prize) => prize.GetBundleItemByType("Gift")?.ItemId
        ?? (prize.GetBundleItemByType("MiniGameTicket") as MiniGameTicket)?.GameId
        ?? prize.GetBundleItemByType("SeasonalCard")?.ItemId
        ?? prize.GetBundleItemByType("MidChaseCard")?.ItemId
        ?? (prize.GetBundleItemByType("PackTicket") as CardPackTicket)?.PackId;
}
