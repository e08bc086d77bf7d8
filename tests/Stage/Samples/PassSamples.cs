/*
 * Builds the data of a season pass and fills its popups: the pass, the unclaimed prizes, the
 * golden upgrade and the savings. Describe computes a pass of twenty leaves from the number of
 * completed missions and from whether the pass is golden. DescribeShort starts from such a pass
 * and keeps five leaves with more prizes on each. Prize turns a pair of code and amount into the
 * dictionary a leaf needs.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PassSamples
{
    /// <summary>
    /// Describe repeats these five prizes over twenty leaves by the remainder of the index, so leaf
    /// 7 gets the third one, "pack". The length of 5 is written out there; a shorter array would
    /// make the lookup fail.
    /// </summary>
    private static readonly (string Code, long Amount)[] free = [("CN", 20_000), ("ST", 15), ("pack", 1), ("GM", 5), ("CN", 50_000)];
    private static readonly (string Code, long Amount)[] golden = [("GM", 20), ("CN", 250_000), ("ST", 80), ("pack", 1), ("CN", 500_000)];
    /// <summary>
    /// Stands as the next prize once all twenty missions are done, when no free leaf is left to
    /// name.
    /// </summary>
    private static readonly Dictionary<string, object?> savings = new() { ["SB"] = SamplePictures.Prize("honey", 20), ["GM"] = 5L };

    /// <summary>
    /// With 8 missions, free leaves 0 to 5 are claimed, 6 and 7 are reached but unclaimed, and the
    /// rest lie ahead. The goal is 650 and the next prize is free[3], 5 GM. The golden row and the
    /// bank are locked, and the bank holds 0; from 20 missions on it would hold 60.
    /// </summary>
    [Sample("season_pass")]
    public static void FillVine(PassPopup popup) => popup.Render(Describe(missions: 8, score: 416, isGold: false)).Forget("Filling a sample");

    /// <summary>The prizes of a season in which the player didn't collect any.</summary>
    [Sample("collectPrizes_pass")]
    public static void FillPrizes(RewardClaimPopup popup)
    {
        Dictionary<string, object?> prizes = new() { ["CN"] = 1_390_000L, ["ST"] = 145L, ["GM"] = 120L };
        // Each picture name is also the key, so the names must differ. Two of each join the three
        // currencies.
        foreach (string picture in (string[])["packSmall", "packMedium", "packLarge", "rocket", "ticket"])
            prizes[picture] = SamplePictures.Prize(picture, 2);
        popup.Render(
            prizes, header: "Your Unclaimed Rewards",
            body: "The Event Ended While You Were Away, Claim Your Unclaimed Rewards").Forget("Filling a sample");
    }

    /// <param name="missions">The number of completed missions. The first of their free prizes are claimed.</param>
    public static PassPopup.PassPopupViewModel Describe(int missions, int score, bool isGold, bool isSeen = true, int? seenLeaves = null) => new(
        [.. Enumerable.Range(0, 20).Select(i => new RewardViewModel(Prize(free[i % 5]), i < missions - 2, i >= missions, IsPremiumLocked: false))],
        [.. Enumerable.Range(0, 20).Select(i => new RewardViewModel(Prize(golden[i % 5]), isGold && i < missions - 4, i >= missions, !isGold))],
        missions, score, missions < 20 ? 650 : 1000, missions < 20 ? Prize(free[missions % 5]) : savings,
        1_051_140, isSeen, isGold, new BankViewModel(
            100, new Dictionary<string, long> { ["GM"] = missions >= 20 ? 60 : 0 },
            IsLocked: missions < 20, IsPremiumLocked: !isGold, missions == 20), "fox",
        seenLeaves ?? 20, isGold ? null : new GoldenPrice("GM", "400"));

    /// <summary>Returns a pass with few leaves, each with many presents.</summary>
    public static PassPopup.PassPopupViewModel DescribeShort()
    {
        // After 2 missions Describe marks no leaf as claimed, as no index is below 0. The copy
        // below claims the first free leaf itself.
        PassPopup.PassPopupViewModel usual = Describe(missions: 2, score: 416, isGold: false);
        // The sets hold two, three and five prizes. Free leaves alternate between the first two,
        // golden leaves between the last two, so the largest set appears only in the golden row.
        IReadOnlyDictionary<string, object?>[] prizes =
        [
            new Dictionary<string, object?> { ["CN"] = 20_000L, ["GM"] = 5L },
            new Dictionary<string, object?> { ["CN"] = 250_000L, ["ST"] = 80L, ["PackTicket"] = SamplePictures.Prize("packMedium", 1) },
            new Dictionary<string, object?>
            {
                ["CN"] = 250_000L,
                ["ST"] = 80L,
                ["GM"] = 80L,
                ["PackTicket"] = SamplePictures.Prize("packMedium", 1),
                ["rocket"] = SamplePictures.Prize("rocket", 1),
            },
        ];
        // The copy replaces both rows and keeps the remaining values, such as the score and the
        // bank. Locks on the leaves are kept too, since only prizes and claims change.
        return usual with
        {
            FreeRewards = [.. usual.FreeRewards.Take(5).Select((reward, i) => reward with { Prizes = prizes[i % 2], IsClaimed = i == 0 })],
            PremiumRewards = [.. usual.PremiumRewards.Take(5).Select((reward, i) => reward with { Prizes = prizes[1 + i % 2] })],
        };
    }

    [Sample("season_pass_gold")]
    public static void FillGold(ConfirmationItemPopUp popup)
    {
        // The text, the price and the prizes go in through three calls. The 120 in the text is
        // plain wording and isn't computed from the price of 400.
        popup.bodyTextHolder!.Render("A second gift on every leaf, and the honey pot!\nYou need 120 more gems.");
        popup.Render("Go gold!", "400", enablePrizeIcon: true);
        Dictionary<string, object?> prizes = new() { ["CN"] = 18_390_000L, ["ST"] = 980L, ["GM"] = 120L };
        foreach (string picture in (string[])["packMedium", "packLarge", "ticket"])
            prizes[picture] = SamplePictures.Prize(picture, 1);
        popup.ShowPrizes(prizes).Forget("Filling a sample");
    }

    /// <summary>
    /// Uses the overload for plain long amounts, unlike the unclaimed prizes, which mix amounts
    /// with pictures.
    /// </summary>
    [Sample("collectBankPass")]
    public static void FillSavings(RewardClaimPopup popup) => popup.Render(new Dictionary<string, long> { ["GM"] = 80 });

    /// <summary>
    /// A "pack" becomes an entry named "PackTicket" that carries just a picture, without its
    /// amount. Any other code becomes the only key, with its amount as the value.
    /// </summary>
    private static IReadOnlyDictionary<string, object?> Prize((string Code, long Amount) prize) => prize.Code == "pack"
        ? new Dictionary<string, object?>
        {
            ["PackTicket"] = new Dictionary<string, object?> { ["dynamicImages"] = SamplePictures.Only("currency_sprite", "packMedium") },
        }
        : new Dictionary<string, object?> { [prize.Code] = prize.Amount };
}
