using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class UnlockSamples
{
    private static readonly (string Picture, string Text)[] unlocks =
    [
        ("bridge", "Building bridges"), ("calendar", "A present for each day"), ("coins", "Higher bets"), ("gift", "A present"),
        ("fox", "A new friend"), ("trophy", "Tournaments")
    ];

    [Sample("unlocks_scroll_popup")]
    public static void FillList(UnlockScrollPopup popup) => popup.Render(
        [.. unlocks.Select((unlock, i) => new UnlockItemViewModel(Show(unlock.Picture), i + 1, unlock.Text))],
        completedItems: 3, islandItemCount: 5, level: 3).Forget("Filling a sample");

    [Sample("unlockFeaturePopup")]
    public static void FillFeature(UnlockFeaturePopup popup)
    {
        popup.Render(UnlockFeaturePopup.Character.Deer, Show("calendar"), "A gift every day!", "").Forget("Filling a sample");
        popup.RenderPrizes(new Dictionary<string, object?> { ["ST"] = 20L }).Forget("Filling a sample");
    }

    private static List<Dictionary<string, object?>> Show(string picture) => SamplePictures.Only("unlock", picture);
}
