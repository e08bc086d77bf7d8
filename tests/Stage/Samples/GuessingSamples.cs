/*
 * Fills the popups of the guessing game and of its coin variant. Where one method serves both, it
 * tells them apart by the start of the popup's id. The question, the loss and the rewards share
 * one dictionary of winnings.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class GuessingSamples
{
    private static readonly Dictionary<string, object?> won = new() { ["CN"] = 1_280L, ["GM"] = 2L };

    /// <summary>
    /// The id "guessingEntryPopup" makes isVip true, "flipacoinEntryPopup" makes it false. Renaming
    /// an id can therefore change the look.
    /// </summary>
    [Sample("guessingEntryPopup"), Sample("flipacoinEntryPopup")]
    public static void FillEntry(GuessingEntryPopup popup) => popup
        .Render(new Dictionary<string, object?> { ["GM"] = 10L }, levels: 6, isVip: popup.id.StartsWith("guessing", StringComparison.Ordinal))
        .Forget("Filling a sample");

    [Sample("guessingInfoPopup")]
    public static void FillInfo(GuessingInfoPopup popup) => popup.Render(6);

    [Sample("confirmPopup")]
    public static void FillQuestion(GuessingConfirmPopup popup) => popup.Render(isLoseItAll: false, won);

    [Sample("losePopup")]
    public static void FillLoss(LosePopup popup)
    {
        // Two overloads are called on the same popup: this one takes the words and the picture,
        // the next one the winnings and the 5 GM.
        popup.Render("Only a frog!", "frog", "Guess again");
        popup.Render(won, new Dictionary<string, long> { ["GM"] = 5 }, isWithAd: true, 37);
    }

    [Sample("guessingRewards"), Sample("flipacoinRewards")]
    public static void FillRewards(RewardClaimPopup popup) =>
        popup.Render(won, activeExtraImage: popup.id.StartsWith("guessing", StringComparison.Ordinal)).Forget("Filling a sample");
}
