namespace Kestrane.Ombrix;

/// <summary>What is sold, with light behind it.</summary>
internal static class GoodsPictures
{
    /// <summary>What one gets several of. Others have a picture that shows many.</summary>
    private static readonly string[] heaped = ["ST", "GM", "SH"];
    private static readonly Color light = new(255, 214, 92, 150);

    /// <summary>Share of the size, and of the way from the middle.</summary>
    private static readonly (float Size, float X, float Y, float Degrees)[] one = [(1f, 0f, 0f, 0f)], heap =
        [(0.72f, -0.27f, 0.1f, 14f), (0.72f, 0.27f, 0.1f, -14f), (0.86f, 0f, -0.06f, 0f)];

    /// <param name="images">Gets the pictures that the server may choose.</param>
    public static Rect Goods(this Component parent, string kind, float size, DynamicImageHolder images)
    {
        Rect place = parent.Area().Sized(size, size);
        place.Image("glow").Sized(size * 1.5f, size * 1.5f).At(Spot.Middle).Color = light;
        foreach ((float share, float x, float y, float degrees) in heaped.Contains(kind) ? heap : one)
        {
            Image each = place.Image(kind == "CN" ? "coins" : kind).Sized(size * share, size * share).At(Spot.Middle, x * size, y * size);
            each.KeepsAspect = true;
            each.Transform.LocalAngles = new Vector3(0f, 0f, degrees);
            if (kind == "CN")
                continue;

            DynamicImage chosen = each.With<DynamicImage>();
            (chosen.Id, chosen.image) = ("currency_sprite", each);
            images.dynamicImages.Add(chosen);
        }

        return place;
    }

    /// <summary>All kinds there are.</summary>
    /// <param name="layout">Of one kind.</param>
    public static PrizePanel Stock(this Rect row, Func<string, ILayout<PrizePanelItem>> layout)
    {
        PrizePanel panel = row.With<PrizePanel>();
        panel.items = [.. ((string[])["ST", "CN", "GM", "SH"]).Select(kind => new PrizePanelItemHolder { id = kind, template = layout(kind) })];
        panel.others = layout("Gift");
        return panel;
    }
}
