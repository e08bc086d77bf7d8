/*
 * Fills five popups of the dice event with fixed numbers. Each Sample name leads to one method,
 * which calls Render on the popup it is given. The entry, missions, prize and grand prize popups
 * share one dictionary of prizes, so a change to it shows in all four.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class DiceSamples
{
    /// <summary>
    /// Shared between methods, so treat it as read-only. The amounts are boxed as long, hence the L
    /// suffixes: a plain literal would be boxed as int.
    /// </summary>
    private static readonly Dictionary<string, object?> won = new() { ["CN"] = 86_000L, ["ST"] = 20L, ["GM"] = 7L };

    [Sample("diceEventEntryPopup")]
    public static void FillEntry(DiceEventEntryPopup popup)
    {
        popup.Render(
            BarSamples.SCORE, timer: null!,
            new EntryPopupViewModel { gaeData = BarSamples.Describe("DP"), grandPrizes = won }, isGolden: false).Forget("Filling a sample");
        // Render got no timer, so the popup's own one is started here. Render isn't awaited, so
        // popupTimer must be set by the time it returns its task.
        popup.popupTimer!.StartTimer(187_200);
    }

    [Sample("diceInfoPopup")]
    public static void FillInfo(DiceEventInfoPopup popup) => popup.Render(isGolden: false);

    /// <summary>
    /// Seven missions with goals from 30 to 210. The states follow from the index and not from the
    /// score: 0 and 1 are completed, 2 is active, the rest are idle. Even indexes give ST, odd ones
    /// CN.
    /// </summary>
    [Sample("extendedProgressPopup")]
    public static void FillMissions(DiceMissionsPopup popup) => popup.Render(
    [
        .. Enumerable.Range(0, 7).Select(index => new DiceMissionItemData(
            index, 30 * (index + 1), index < 2 ? DiceMilestoneState.Completed : index == 2 ? DiceMilestoneState.Active : DiceMilestoneState.Idle,
            new Dictionary<string, object?> { [index % 2 == 0 ? "ST" : "CN"] = index % 2 == 0 ? 13L : 16_200L })),
    ], score: 34, won, 187_200).Forget("Filling a sample");

    [Sample("diceEventPrizePopup")]
    public static void FillPrizes(DiceEventPrizePopup popup) =>
        popup.Render(won, "Great work!", showLogo: true, showHintText: false).Forget("Filling a sample");

    [Sample("diceEventGrandPrizePopup")]
    public static void FillGrandPrize(DiceEventGrandPrizePopup popup) =>
        popup.Render(won, "Grand Prize", showRibbon: true, showConfetty: false).Forget("Filling a sample");
}
