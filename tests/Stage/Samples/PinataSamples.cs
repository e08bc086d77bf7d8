using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class PinataSamples
{
    private static readonly Dictionary<string, object?> grandPrize = new() { ["CN"] = 140_000L, ["GM"] = 17L };

    [Sample("pinataEntryPopup")]
    public static void FillDonkey(GaePopup popup) => Fill(popup, "pinata");

    [Sample("hiddenChestEntryPopup")]
    public static void FillChest(GaePopup popup) => Fill(popup, "chestWood");

    [Sample("jackInTheBoxEntryPopup")]
    public static void FillJack(GaePopup popup) => Fill(popup, "gift");

    [Sample("pinataIntroPopup")]
    public static void FillIntro(PopUp popup) => Fill(popup, "pinata", HitKind.Pinata.Goal);

    [Sample("outOfBatsPopup")]
    public static void FillEmpty(PopUp popup) => Fill(popup, "bat", $"{HitKind.Pinata.Empty}\n{HitKind.Pinata.Source}");

    [Sample("pinataCompletePopup")]
    public static void FillComplete(PopUp popup) => Fill(popup, "trophy", HitKind.Pinata.Done);

    [Sample("hiddenChestCompletePopup")]
    public static void FillChestComplete(PopUp popup) => Fill(popup, "trophy", HitKind.Chest.Done, HitKind.Chest);

    [Sample("jackInTheBoxCompletePopup")]
    public static void FillJackComplete(PopUp popup) => Fill(popup, "trophy", HitKind.Jack.Done, HitKind.Jack);

    private static void Fill(PopUp popup, string picture, string words, HitKind? kind = null) =>
        EventCanvas.Fill(popup, (kind ?? HitKind.Pinata).Dye, picture, words).Forget("Filling a sample");

    private static void Fill(GaePopup popup, string picture) => popup.Render(4, timer: null, new EntryPopupViewModel
    {
        gaeData = new Dictionary<string, object?>
        {
            ["dynamicImages"] = SamplePictures.Only(picture, picture),
            ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 15 },
            ["prizes"] = new Dictionary<string, object?> { ["CN"] = 3_000L },
        },
        grandPrizes = grandPrize,
    }).Forget("Filling a sample");
}
