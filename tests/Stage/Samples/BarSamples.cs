/*
 * Fills the popups of mission bars, prizes and boosters with made-up values. Describe builds the
 * nested dictionaries of a bar for the entry popup here and is public for other samples too. The
 * small helpers Of and Row keep the shape of prizes and reward rows the same throughout.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class BarSamples
{
    /// <summary>
    /// The score is a quarter of the goal and lies below the first milestone at 70, so the bar is
    /// partly filled and no milestone is reached yet.
    /// </summary>
    public const int GOAL = 200, SCORE = 50;

    /// <summary>Returns the data of a mission bar, in the form that bars, badges and popups need.</summary>
    public static Dictionary<string, object?> Describe(string points = "sprout") => new()
    {
        ["currentMission"] = new Dictionary<string, object?> { ["goal"] = GOAL },
        ["score"] = SCORE,
        ["prizes"] = Of("GM", 5),
        ["milestonesPrize"] = new List<MilestoneBarData> { new(70, Of("CN", 12_500)), new(140, Of("ST", 10)) },
        ["dynamicImages"] = new List<Dictionary<string, object?>>
        {
            SamplePictures.One("found_small", points), SamplePictures.One("attack", "hammer"), SamplePictures.One("steal", "key"),
        },
        ["possibleRewards"] = new List<Dictionary<string, object?>>
        {
            Row(("found_small", "A few", 5), ("found_medium", "Some", 10), ("found_large", "Plenty", 20)),
            Row(("attack", "Attack", 10), ("attack_blocked", "Blocked attack", 5), ("steal", "Steal", 10), ("perfect_steal", "Perfect steal", 20)),
        },
    };

    /// <summary>
    /// The popup is rendered without a timer, and its own timer is started directly afterwards.
    /// </summary>
    [Sample("gae")]
    [Sample("gaeInfo")]
    public static void FillEntry(GaePopup popup)
    {
        popup.Render(SCORE, timer: null, new EntryPopupViewModel { gaeData = Describe() }).Forget("Filling a sample");
        popup.popupTimer!.StartTimer(187_200);
    }

    [Sample("smallPrize")]
    public static void FillSmallPrize(RewardClaimPopup popup) =>
        popup.Render(new Dictionary<string, object?> { ["CN"] = 1_800L, ["ST"] = 15L }).Forget("Filling a small prize");

    /// <summary>
    /// The prize mixes a plain amount with a whole card under one dictionary, so the popup has to
    /// handle both kinds of value.
    /// </summary>
    [Sample("prize")]
    public static void FillEventPrize(RewardClaimPopup popup) =>
        popup.Render(
            new Dictionary<string, object?> { ["ST"] = 50L, ["SeasonalCard"] = SampleAlbum.Card(5, 6, count: 0) }, null, false,
            SamplePictures.Only("currency_sprite", "AT"), "Well done!").Forget("Filling a prize");

    /// <summary>
    /// These five popups look alike enough to share the general reward sample.
    /// </summary>
    [Sample("grand_prize_collect_popup")]
    [Sample("wheelTurnedAlonePopup")]
    [Sample("guessingLeftPopup")]
    [Sample("raidCutOffPopup")]
    [Sample("albumPrizeLeftPopup")]
    public static void FillPrize(RewardClaimPopup popup) => PrizeSamples.FillReward(popup);

    /// <summary>
    /// One dictionary serves all four boosters, so it carries both a multiplier and a discount.
    /// With 1200 of 1800 seconds remaining, two thirds of the time are left.
    /// </summary>
    [Sample("BarBreaker")]
    [Sample("StealCraze")]
    [Sample("IslandBoom")]
    [Sample("BetMania")]
    public static void FillBooster(TimerPopup popup) => popup.Render(
        new Dictionary<string, object?> { ["seconds_remaining"] = 1_200, ["duration"] = 1_800, ["multiplier"] = 2, ["discount"] = 0.25f },
        isUseful: true);

    /// <summary>
    /// The parameter is a long, so even a literal such as 5 is boxed as one. Code that unboxes it
    /// as an int would throw.
    /// </summary>
    private static Dictionary<string, object?> Of(string code, long amount) => new() { [code] = amount };

    /// <summary>
    /// Turns each tuple into a dictionary and keeps the order, so the sources appear in the row as
    /// they are written.
    /// </summary>
    private static Dictionary<string, object?> Row(params (string Id, string Title, int Prize)[] sources) => new()
    {
        ["rowsData"] = sources.Select(source => new Dictionary<string, object?>
        {
            ["id"] = source.Id,
            ["title"] = source.Title,
            ["prize"] = source.Prize,
        }).ToList(),
    };
}
