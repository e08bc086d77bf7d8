/*
 * Fills two wheel views with the same twelve prizes, built from a table of pictures and amounts.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class ShopSamples
{
    private static readonly (string Picture, long Amount)[] slices =
    [
        ("coin", 21_000), ("step", 10), ("coin", 42_000), ("gem", 3), ("coin", 70_000), ("step", 20),
        ("coin", 28_000), ("gem", 8), ("coin", 105_000), ("step", 30), ("coin", 350_000), ("gem", 20),
    ];

    [Sample("wheel_of_fortunepopup")]
    [Sample("wheel_of_fortune_tooltippopup")]
    public static void FillWheel(PromotionGamePopup popup)
    {
        List<Dictionary<string, object?>> prizes =
            [.. slices.Select(slice => new Dictionary<string, object?> { ["CN"] = SamplePictures.Prize(slice.Picture, slice.Amount) })];
        // The table has room for one picture and amount per slice, so the two slices that give
        // several currencies replace their entries here, at indexes 1 and 10.
        prizes[1] = new() { ["CN"] = 21_000L, ["GM"] = 3L };
        prizes[10] = new() { ["CN"] = 350_000L, ["ST"] = 30L, ["GM"] = 20L };
        popup.Render(prizes, dynamicImages: null).Forget("Filling a sample");
    }
}
