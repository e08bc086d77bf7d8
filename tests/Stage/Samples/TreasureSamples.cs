using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class TreasureSamples
{
    private static readonly Dictionary<string, object?> grandPrize = new() { ["CN"] = 140_000L, ["GM"] = 17L };

    [Sample("fortunechaseEntryPopup")]
    public static void FillSand(GaePopup popup) => Fill(popup, "SV");

    [Sample("poppin_crazeEntryPopup")]
    public static void FillBalloons(GaePopup popup) => Fill(popup, "balloon");

    [Sample("zezezerovudirizEntryPopup")]
    public static void FillRock(GaePopup popup) => Fill(popup, "DM");

    [Sample("treasureInfoPopup")]
    public static void FillInfo(TreasurePopup popup) => popup.Render("shovel", TreasureLook.Sand.Goal);

    [Sample("treasureEmptyPopup")]
    public static void FillEmpty(TreasurePopup popup) => popup.Render("shovel", "Maps on pillars and the corn bar bring more.");

    private static void Fill(GaePopup popup, string picture) => popup.Render(4, timer: null, new EntryPopupViewModel
    {
        gaeData = new Dictionary<string, object?>
        {
            ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "badge", ["image_address"] = picture } },
            ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 20 },
            ["prizes"] = new Dictionary<string, object?> { ["SV"] = 1L },
        },
        grandPrizes = grandPrize,
    }).Forget("Filling a sample");
}
