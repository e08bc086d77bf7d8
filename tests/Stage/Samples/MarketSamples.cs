/*
 * Fills the market popup with six offers priced in MA. Offer builds the dictionary of one offer,
 * and Earned turns such an offer into a task that must be finished first.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class MarketSamples
{
    /// <summary>
    /// The first offer has one usage and so counts as sold. The third costs 0 but is wrapped by
    /// Earned, so it can't be had yet. The other four cost at most 25 and can be had with 32.
    /// </summary>
    [Sample("market")]
    public static void FillMarket(MesPopup popup) => popup.Render("Weekend market", "MA", 32,
    [
        Offer(5, "step", "ST", 4, usages: 1), Offer(10, "coins", "CN", 90_000), Earned(Offer(0, "step", "ST", 13)), Offer(20, "gem", "GM", 9),
        Offer(20, "StealCraze", "GM", 1), Offer(25, "chestGold", "CN", 220_000),
    ], 187_200, SamplePictures.Only("currency_sprite", "MA")).Forget("Filling a sample");

    /// <summary>
    /// Copies the offer and then overwrites CAN_BE_HAD, which Offer had set to true for a price of
    /// 0. The task stands at 12 of 30.
    /// </summary>
    private static Dictionary<string, object?> Earned(Dictionary<string, object?> offer) => new(offer)
    {
        [MesGood.CAN_BE_HAD] = false,
        ["is_task"] = true,
        ["task_is_completed"] = false,
        ["task_description"] = "Use 30 energy",
        ["task_score"] = 12L,
        ["task_goal"] = 30L,
    };

    /// <summary>
    /// The limit of 32 repeats the number given to Render in FillMarket, so change both together.
    /// Any usage makes the offer sold and no longer available.
    /// </summary>
    private static Dictionary<string, object?> Offer(long price, string picture, string code, long amount, int usages = 0) => new()
    {
        ["id"] = $"{code}{price}",
        ["is_ad"] = false,
        ["is_real_money"] = false,
        ["is_free"] = false,
        ["availability"] = 1,
        ["usages"] = usages,
        [MesGood.IS_SOLD] = usages > 0,
        [MesGood.CAN_BE_HAD] = usages == 0 && price <= 32,
        ["sale_percent"] = 0,
        ["virtual_currency"] = new Dictionary<string, long> { ["MA"] = price },
        ["prizes"] = new Dictionary<string, object?> { [code] = amount },
        ["dynamicImages"] = SamplePictures.Only("goods", picture),
    };
}
