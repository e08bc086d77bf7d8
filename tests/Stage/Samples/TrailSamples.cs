/*
 * Fills the trail's entry popup as part of a chain of three events.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TrailSamples
{
    [Sample("trailEntryPopup")]
    public static void FillEntry(GaePopup popup)
    {
        var view = new EntryPopupViewModel
        {
            gaeData = BarSamples.Describe("TD"),
            grandPrizes = new Dictionary<string, object?> { ["CN"] = 50_000L, ["GM"] = 3L },
            consecutiveEventViewData = new(
                IsConsecutive: true, ChainIndex: 1, ChainTotal: 3, ShowProgressCounter: true, ShowGrandPrizeCounter: false),
        };
        popup.Render(BarSamples.SCORE, timer: null, view).Forget("Filling a sample");
        // Render was given no timer, so the popup's own is started here. It must exist by now, or
        // this line throws.
        popup.popupTimer!.StartTimer(187_200);
    }
}
