namespace Kestrane.Ombrix;

/// <summary>What goods look like, with light behind: one picture ("goods"), or a small heap of the same ("heap").</summary>
/// <param name="heapOf">Until the server names something else.</param>
internal sealed class GoodsLayout(string? heapOf = null) : CanvasLayout<DynamicImageHolder>
{
    public const float SIZE = 200f;

    /// <summary>Share of the size, and of the way from the middle.</summary>
    private static readonly (string Id, float Size, float X, float Y, float Degrees)[] places =
    [
        ("goods", 1f, 0f, 0f, 0f),
        ("heap", 0.72f, -0.27f, 0.1f, 14f),
        ("heap", 0.72f, 0.27f, 0.1f, -14f),
        ("heap", 0.86f, 0f, -0.06f, 0f),
    ];
    private static readonly Color light = new(255, 214, 92, 150);

    protected override void Build(Rect root, DynamicImageHolder holder)
    {
        root.Sized(SIZE, SIZE);
        root.Image("glow").Sized(SIZE * 1.5f, SIZE * 1.5f).At(Spot.Middle).Color = light;
        foreach ((string id, float share, float x, float y, float degrees) in places)
        {
            Image each = root.Image(heapOf ?? "white").Sized(share * SIZE, share * SIZE).At(Spot.Middle, x * SIZE, y * SIZE);
            each.KeepsAspect = true;
            each.Transform.LocalAngles = new Vector3(0f, 0f, degrees);
            if (heapOf == null || id != "heap")
                each.Picture = null;

            DynamicImage place = each.With<DynamicImage>();
            (place.Id, place.image) = (id, each);
            holder.dynamicImages.Add(place);
        }
    }
}
