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
    public static void FillWheel(WheelOfFortunePopup popup) => popup.Render(
        [.. slices.Select(slice => new Dictionary<string, object?>
        {
            ["CN"] = new Dictionary<string, object?>
            {
                ["text"] = slice.Amount,
                ["dynamicImages"] = new List<Dictionary<string, object?>> { new() { ["id"] = "currency_sprite", ["image_address"] = slice.Picture } },
            },
        })], dynamicImages: null).Forget("Filling a sample");
}
