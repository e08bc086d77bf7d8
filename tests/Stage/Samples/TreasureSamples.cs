/*
 * Fills the popups of treasure events through two private overloads of Fill: entry popups get a
 * score, bar data and a grand prize, while the info and empty popups get the colours and tool of a
 * look, with some words.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TreasureSamples
{
    /// <summary>
    /// The three entry samples share this one dictionary, so a change made to it through one view
    /// would show in the others.
    /// </summary>
    private static readonly Dictionary<string, object?> grandPrize = new() { ["CN"] = 140_000L, ["GM"] = 17L };

    [Sample("fortunechaseEntryPopup")]
    public static void FillSand(GaePopup popup) => Fill(popup, "MP");

    [Sample("poppin_crazeEntryPopup")]
    public static void FillBalloons(GaePopup popup) => Fill(popup, "MP");

    [Sample("zezezerovudirizEntryPopup")]
    public static void FillRock(GaePopup popup) => Fill(popup, "MS");

    [Sample("treasureInfoPopup")]
    public static void FillInfo(PopUp popup) => Fill(popup, TreasureLook.Balloons, TreasureLook.Balloons.Goal);

    [Sample("eventEmptyPopup")]
    public static void FillEmpty(PopUp popup) => Fill(popup, TreasureLook.Rock, "Compasses on pillars bring more pickaxes.");

    private static void Fill(PopUp popup, TreasureLook look, string words) =>
        EventCanvas.Fill(popup, look.Dye, look.Tool, words).Forget("Filling a sample");

    private static void Fill(GaePopup popup, string picture)
    {
        popup.Render(BarSamples.SCORE, timer: null, new EntryPopupViewModel { gaeData = BarSamples.Describe(picture), grandPrizes = grandPrize })
            .Forget("Filling a sample");
        // Render was given no timer, so the countdown is started separately.
        popup.popupTimer!.StartTimer(187_200);
    }
}
