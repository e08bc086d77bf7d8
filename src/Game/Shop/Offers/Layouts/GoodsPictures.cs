using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>What is sold, with light behind it: one picture, or a small heap of the same.</summary>
internal static class GoodsPictures
{
    /// <summary>For a finger.</summary>
    private const float SMALLEST_BUTTON = 64f;

    /// <summary>What one gets several of. Others have a picture that shows many.</summary>
    private static readonly string[] heaped = [STEPS, GEMS, SHIELDS];
    private static readonly Color light = new(255, 214, 92, 150);

    /// <summary>Share of the size, and of the way from the middle.</summary>
    private static readonly (float Size, float X, float Y, float Degrees)[] one = [(1f, 0f, 0f, 0f)], heap =
        [(0.72f, -0.27f, 0.1f, 14f), (0.72f, 0.27f, 0.1f, -14f), (0.86f, 0f, -0.06f, 0f)];

    /// <summary>A kind of goods and how much of it, still to be placed on the card.</summary>
    public static (Rect Picture, Label Amount) Goods(this Rect root, PromotionGameTooltip prize, string kind, float size)
    {
        Card card = prize.card = root.With<Card>();
        Rect place = root.Area().Sized(size, size);
        place.LightUp(size);
        if (kind == COINS)
            place.Lay("coins", size, isHeap: false);
        else
            place.Lay(kind, size, heaped.Contains(kind)).ForEach(each => each.PictureId("currency_sprite"));

        prize.tooltipButton = place.RoundButton(Look.Info, MathF.Max(SMALLEST_BUTTON, size * 0.3f)).At(Spot.TopRight, -size * 0.1f, -size * 0.06f).Hidden();

        Label amount = root.Text("", Look.BigNumber);
        card.txt = amount.With<TextHolder>();
        (card.txt.textEl, card.txt.useToKMB) = (amount, true);
        return (place, amount);
    }

    public static void LightUp(this Rect place, float size) =>
        place.Image("glow").Sized(size * 1.5f, size * 1.5f).At(Spot.Middle).Color = light;

    /// <param name="picture">Without one, nothing is seen until the server has chosen.</param>
    public static List<Image> Lay(this Rect place, string? picture, float size, bool isHeap)
    {
        List<Image> laid = [];
        foreach ((float share, float x, float y, float degrees) in isHeap ? heap : one)
        {
            Image each = place.Image(picture ?? "white").Sized(size * share, size * share).At(Spot.Middle, x * size, y * size);
            each.KeepsAspect = true;
            each.Transform.LocalAngles = new Vector3(0f, 0f, degrees);
            if (picture == null)
                each.Picture = null;
            laid.Add(each);
        }
        return laid;
    }

    /// <summary>All kinds there are, side by side.</summary>
    /// <param name="layout">Of one kind.</param>
    /// <param name="lineGap">Below 0, each line covers the end of the one above it.</param>
    public static PrizePanel Stock(this Rect place, Func<string, ILayout<PrizePanelItem>> layout, int longestLine = 3, float gap = 0f, float lineGap = 0f)
    {
        PrizePanel panel = place.With<PrizePanel>();
        panel.shelf = place.Lines(longestLine, gap, lineGap);
        panel.items = [.. ((string[])[STEPS, COINS, GEMS, SHIELDS, ANIMAL_TOKENS]).Select(kind => new PrizePanelItemHolder { id = kind, template = layout(kind) })];
        panel.others = layout("Gift");
        return panel;
    }
}
