/*
 * Compares the player's current numbers with fixed tables and reports an event when one matches.
 * It keeps no state of its own: each method reads the level, the statistics or the account's age
 * at the moment of the call. The Find methods return the matching table entry or null, and the "is
 * { }" patterns skip the event on null. The same entry also gives the number in the event's name.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports the player's progress in the first hours, their returns, and their purchases.</summary>
internal sealed class PlayerMilestones(CompositeMarketingProvider marketing, Player player, Tolvik.Game game)
{
    /// <summary>
    /// Every level up to this one is reported, and after it only multiples of the next constant:
    /// 400, 450 and so on, but not 351.
    /// </summary>
    private const int LAST_LEVEL_TOLD = 350;
    private const int LEVELS_BETWEEN_LATER_ONES = 50;

    private static readonly int[] earlyLevels = [2, 3, 4];
    /// <summary>
    /// Only an exact hit counts, so a jump from 28 to 30 reports nothing for 29.
    /// </summary>
    private static readonly long[] earlyExperience = [29, 33, 40];
    private static readonly int[] days = [1, 2, 3, 4, 5, 6, 7, 30];
    private static readonly int[] daysInARow = [3, 7, 10, 14];
    private static readonly int[] distinctDays = [3, 7, 14, 30, 45, 60];
    private static readonly int[] purchaseCounts = [3, 5, 10, 15, 20, 25, 30, 50, 100];

    /// <summary>The reported sums of purchases in dollars, for the first sixty days of an account.</summary>
    private static readonly long[] revenueTiers = [3, 12, 18, 34, 52, 68, 98, 168, 225, 668];

    /// <summary>The same for the publisher's web shop, at any age of the account.</summary>
    private static readonly long[] webShopTiers = revenueTiers[..^1];

    public void TellLogin(LoginManager.LoginProvider provider)
    {
        marketing.SetCustomUserId(player.GetPlayFabId());
        if (provider == LoginManager.LoginProvider.Guest)
        {
            marketing.EventAndLog("Guest Login");
            marketing.Log("login", ("method", "Guest"));
        }
        else
            marketing.EventAndLog("Login");

        // A missing statistic reads as 0, which is in neither table, so nothing is reported.
        if (Find(daysInARow, player.statistics.GetValueOrDefault("consecutive_login_days")) is { } inARow)
            marketing.Event($"Login {inARow} days in a row");
        if (Find(distinctDays, player.statistics.GetValueOrDefault("login_distinct_days_90")) is { } distinct)
            marketing.Event($"Login {distinct} from install");
        // Days is cut to whole days: an age of 30.5 days reports "ReachDay30", and one of 8 days
        // nothing.
        if (Find(days, player.GetAccountAge().Days) is { } day)
            marketing.EventAndLog($"ReachDay{day}");
    }

    public void TellLevel()
    {
        int level = player.Level;
        marketing.Event("Level Up");
        if (level <= LAST_LEVEL_TOLD || level % LEVELS_BETWEEN_LATER_ONES == 0)
            marketing.Event($"Reach Level {level}");
        marketing.Log("level_start", ("level", level));
        marketing.Log($"Reach_Level_{level}");
        // An account 5 hours old that reaches level 3 gives "Reach Level 3 in 8H". After 24 hours
        // there is no window and no event.
        if (earlyLevels.Contains(level) && FindWindow(4, 8, 12, 24) is { } hours)
            marketing.Event($"Reach Level {level} in {hours}H");
    }

    public void TellExperience()
    {
        long experience = player.GetStars();
        if (earlyExperience.Contains(experience) && FindWindow(8, 12, 24) is { } hours)
            marketing.Event($"Reach XP {experience} in {hours}H");
    }

    public void TellLackOfSteps()
    {
        // The player is out of steps when they have fewer than the current bet takes, not only at
        // zero.
        if (player.GetSteps() < game.bet.value && FindWindow(4, 12, 24) is { } hours)
            marketing.EventAndLog($"Reach Out Of Steps in {hours}H");
    }

    public void TellAlbum() =>
        marketing.Event("Album Completed", ("albums_completed", player.GetStatisticForAnalytics("albums_completed")));

    /// <summary>Call this before the purchase is added to the player's statistics.</summary>
    public void TellPurchase(SoldItem sold)
    {
        if (PurchaseInfo.Of(sold) is not { } info)
            return;

        marketing.Log("purchase", ("currency", info.Currency), ("value", (double)info.Price), ("transaction_id", info.TransactionId));
        if (info.IsFromWebShop)
        {
            marketing.Log(
                "D2C_purchase", ("currency", info.Currency), ("value", (double)info.Price), ("product_id", info.ProductId),
                ("price", (double)info.Price), ("quantity", 1), ("product_name", sold.Item.DisplayName ?? ""),
                ("price_is_discounted", sold.Item.SalePercent > 0 ? 1 : 0), ("source", "out_of_store"));
        }

        marketing.Purchase(info);
        if (info.IsFromWebShop && FindTier(webShopTiers, "total_purchase_dtc", info.KestranePrice) is > 0 and var webTier)
            marketing.Event($"${webTier} IAP DTC Rev");
        marketing.Event("In App Purchase", ("Revenue", info.KestranePrice), ("payment_method", info.PaymentMethod));

        // This purchase isn't counted yet: 0 means that it is the first, and 2 that it is the
        // third, which gives "Made 3 purchases".
        int earlier = player.statistics.GetValueOrDefault("Purchases");
        if (earlier < 2)
            marketing.EventAndLog(earlier == 0 ? "First Time Purchase" : "Second Time Purchase");
        else if (Find(purchaseCounts, earlier + 1) is { } count)
            marketing.Event($"Made {count} purchases");
        if (FindWindow(12, 24) is { } hours)
            marketing.EventAndLog($"{(earlier == 0 ? "First Time " : "")}Purchase in {hours}H");
        if (player.GetAccountAge().TotalDays < 60 && FindTier(revenueTiers, "total_purchase_60", info.KestranePrice) is > 0 and var tier)
            marketing.Event($"{tier}$ IAP Rev x in first 60 d");
    }

    /// <summary>The highest tier that this purchase reaches; 0 for none.</summary>
    private long FindTier(long[] tiers, string total, long price)
    {
        // Totals and prices are in hundredths, and each is cut to whole dollars. With 1050 before
        // and a price of 999, the sum goes from 10 to 19, which passes 12 and 18, and only 18 is
        // returned. The tiers must ascend for this.
        long before = player.statistics.GetValueOrDefault(total) / 100;
        return tiers.LastOrDefault(tier => before < tier && tier <= before + price / 100);
    }

    /// <summary>The smallest window, in hours since the account was created, that hasn't passed yet.</summary>
    private int? FindWindow(params int[] windows) => Find(windows, hours => player.GetAccountAge().TotalHours < hours);

    private static int? Find(int[] values, int wanted) => Find(values, value => value == wanted);

    /// <summary>
    /// The first match wins, so FindWindow needs its windows in ascending order. FindIndex gives -1
    /// for no match, which becomes null.
    /// </summary>
    private static int? Find(int[] values, Predicate<int> isWanted) =>
        Array.FindIndex(values, isWanted) is >= 0 and var index ? values[index] : null;
}
