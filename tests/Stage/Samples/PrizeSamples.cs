/*
 * Fills the daily gift, the calendar of daily rewards and six simple reward popups. The gift and
 * the calendar are hidden before they are filled. The calendar has a second overload that takes
 * the day and the granter, so other callers can show a different day.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PrizeSamples
{
    private static readonly Dictionary<string, object?> many = new() { ["ST"] = 150L, ["CN"] = 12_500L, ["GM"] = 30L };
    /// <summary>
    /// A prize that has a picture but no amount. It is part of the seventh day's reward.
    /// </summary>
    private static readonly Dictionary<string, object?> gift = new()
    {
        ["dynamicImages"] = SamplePictures.Only("currency_sprite", "gift")
    };

    [Sample("dailyGiftPopup")]
    public static void FillGift(GiftPopup popup)
    {
        // The popup chooses its box when it is shown, so it must be filled before.
        popup.Hide();
        popup.Render(many, GiftPopup.GiftEnum.FourthGift).Forget("Filling a gift");
    }

    [Sample("dailyRewardPopup")]
    public static void FillCalendar(DailyRewardPopup popup)
    {
        popup.Hide();
        // Shows the third day and takes the granter from the popup itself.
        FillCalendar(popup, day: 3, popup.With<PrizeGranter>());
    }

    /// <param name="day">The day of the week. It is the second week of the month.</param>
    public static void FillCalendar(DailyRewardPopup popup, int day, PrizeGranter granter)
    {
        // Seven entries to match the day numbers 1 to 7 below, so day 3 is the third entry, 5 GM.
        // The last day gives three prizes at once.
        Dictionary<string, object?>[] week =
        [
            new() { ["ST"] = 20L }, new() { ["CN"] = 3_000L }, new() { ["GM"] = 5L }, new() { ["ST"] = 40L }, new() { ["CN"] = 8_000L },
            new() { ["GM"] = 10L }, new() { ["ST"] = 60L, ["CN"] = 10_000L, ["Gift"] = gift }
        ];
        // The second calendar counts from the start of the month, hence the 7 added: day 3 becomes
        // 10, between the gifts of days 7 and 14. Only day 7 counts as a monthly gift, since it
        // becomes 14, one of the four listed days. Keep the four prizes in line with those days.
        popup.Render(
            new DailyGiftData(day, week, [1, 2, 3, 4, 5, 6, 7]),
            new DailyGiftData(
                day + 7,
                [
                    new Dictionary<string, object?> { ["ST"] = 40L, ["CN"] = 3_800L }, new Dictionary<string, object?> { ["ST"] = 50L, ["GM"] = 25L },
                    new Dictionary<string, object?> { ["ST"] = 60L, ["CN"] = 6_300L },
                    new Dictionary<string, object?> { ["ST"] = 100L, ["GM"] = 50L, ["CN"] = 31_500L },
                ], [7, 14, 21, 28]), isMonthlyGift: day == 7, granter);
    }

    /// <summary>
    /// Six popups share this sample because they need nothing beyond a prize.
    /// </summary>
    [Sample("facebookReward")]
    [Sample("facebookThankYou")]
    [Sample("islandReward")]
    [Sample("islandRushRewards")]
    [Sample("islandRushRewardsV2")]
    [Sample("likeusRewards")]
    public static void FillReward(RewardClaimPopup popup) =>
        popup.Render(new Dictionary<string, object?> { ["ST"] = 50L }).Forget("Filling a reward");
}
