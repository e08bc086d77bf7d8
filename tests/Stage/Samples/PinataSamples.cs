/*
 * Fills the intro, the popup for running out of bats and the entry popup of the pinata event. The
 * first two share the helper Fill, which passes on a picture and a text in the event's colours.
 * The entry popup is bound by its layout type and gets its own view model.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PinataSamples
{
    private static readonly Dictionary<string, object?> grandPrize = new() { ["CN"] = 140_000L, ["GM"] = 17L };

    /// <summary>
    /// The text is the goal that HitKind.Pinata itself holds, so the sample follows changes to it.
    /// </summary>
    [Sample("pinataIntroPopup")]
    public static void FillIntro(PopUp popup) => Fill(popup, "pinata", HitKind.Pinata.Goal);

    [Sample("outOfBatsPopup")]
    public static void FillEmpty(PopUp popup) => Fill(popup, "bat", "Find more bats on pillars.");

    /// <summary>
    /// The attribute takes a type here instead of a name. The current mission has a goal of 15 and
    /// its own prize, apart from the grand prizes.
    /// </summary>
    [Sample(typeof(HitEntryLayout))]
    public static void FillEntry(GaePopup popup) => popup.Render(4, timer: null, new EntryPopupViewModel
    {
        gaeData = new Dictionary<string, object?>
        {
            ["dynamicImages"] = null,
            ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 15 },
            ["prizes"] = new Dictionary<string, object?> { ["CN"] = 3_000L },
        },
        grandPrizes = grandPrize,
    }).Forget("Filling a sample");

    private static void Fill(PopUp popup, string picture, string words) =>
        EventCanvas.Fill(popup, HitKind.Pinata.Dye, picture, words).Forget("Filling a sample");
}
