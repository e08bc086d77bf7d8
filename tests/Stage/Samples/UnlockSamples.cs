/*
 * Fills the list of unlocks by level and the popup for a single unlock, both with pictures from
 * Show.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class UnlockSamples
{
    private const int LEVELS = 30;

    private static readonly (string Picture, string Text)[] unlocks =
    [
        ("bridge", "Building bridges"), ("calendar", "A gift every day"), ("coins", "Higher bets"), ("gift", "A gift"),
        ("fox", "A new friend"), ("trophy", "Tournaments")
    ];

    /// <summary>
    /// The six unlocks repeat over 30 levels, so level 7 shows the bridge again. Each step between
    /// levels takes 5 points: the goal is 29 * 5 = 145, and a score of 13 is two whole steps and 3
    /// points of the next, which fits level 3.
    /// </summary>
    [Sample("unlocks_scroll_popup")]
    public static void FillList(UnlockScrollPopup popup) => popup.Render(
        [.. Enumerable.Range(0, LEVELS).Select(i => (Level: i + 1, unlocks[i % unlocks.Length].Picture, unlocks[i % unlocks.Length].Text))
            .Select(unlock => new UnlockItemViewModel(Show(unlock.Picture), unlock.Level, unlock.Text))],
        barGoal: (LEVELS - 1) * 5, barScore: 2 * 5 + 3, completedItems: 3, islandItemCount: 5, level: 3).Forget("Filling a sample");

    [Sample("unlockFeaturePopup")]
    public static void FillFeature(UnlockFeaturePopup popup)
    {
        popup.Render(UnlockFeaturePopup.Character.Deer, Show("calendar"), "A gift every day!", "").Forget("Filling a sample");
        popup.RenderPrizes(new Dictionary<string, object?> { ["ST"] = 20L }).Forget("Filling a sample");
    }

    private static List<Dictionary<string, object?>> Show(string picture) => SamplePictures.Only("unlock", picture);
}
