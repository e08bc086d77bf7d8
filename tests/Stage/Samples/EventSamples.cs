/*
 * Fills an unlock popup, a bet popup and both versions of the island rush with fixed data; the two
 * versions share one method.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class EventSamples
{
    [Sample("Unlock_Popups")]
    public static void FillUnlock(UnlockPopup popup)
    {
        popup.Name("Picnic");
        popup.Render(SamplePictures.Only("badge", "die"), "8", "", timer: null).Forget("Filling a sample");
    }

    [Sample("highestBetPopup")]
    public static void FillHighestBet(TextPopup popup) => popup.Render("5");

    /// <summary>
    /// Nine tiers numbered 5 to 13. Steps 0 and 1 set the first flag and steps 3 to 8 the second,
    /// so step 2, the current one, has neither. CN grows from 10,000 to 90,000.
    /// </summary>
    [Sample("islandRush")]
    [Sample("islandRushV2")]
    public static void FillRush(IslandRushPopup popup) => popup.Render(
        player: null,
        [.. Enumerable.Range(0, 9).Select(step => new TierData(
            $"{step + 5}. Windy Bay", step + 5, step < 2, step > 2, new Dictionary<string, object?> { ["CN"] = 10_000L * (step + 1), ["ST"] = 10L },
            IsComingSoon: step == 8))],
        countdown: null, showLastPrizeAnimation: false, dynamicImages: []).Forget("Filling a sample");
}
