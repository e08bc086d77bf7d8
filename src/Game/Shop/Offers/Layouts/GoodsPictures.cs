using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>Pictures of goods with light behind them: a single one, or a small heap.</summary>
internal static class GoodsPictures
{
    /// <summary>The smallest size that can be pressed with a finger.</summary>
    private const float SMALLEST_BUTTON = 64f;

    /// <summary>Currencies that are drawn as a heap. The pictures of the others show several items already.</summary>
    private static readonly string[] heaped = [STEPS, GEMS, SHIELDS];
    private static readonly Color light = new(255, 236, 160, 170);

    /// <summary>Shares of the size, and of the distance from the middle.</summary>
    private static readonly (float Size, float X, float Y, float Degrees)[] one = [(1f, 0f, 0f, 0f)], heap =
        [(0.72f, -0.27f, 0.1f, 14f), (0.72f, 0.27f, 0.1f, -14f), (0.86f, 0f, -0.06f, 0f)];

    /// <summary>Adds the picture and the amount of a prize. The caller places them.</summary>
    public static (Rect Picture, Label Amount) Goods(this Rect root, PromotionGameTooltip prize, string kind, float size)
    {
        Card card = prize.card = root.With<Card>();
        Rect place = root.Area().Sized(size, size);
        place.LightUp(size);
        if (kind == COINS)
            place.Lay("coins", size, isHeap: false).ForEach(each => each.PictureId("currency_sprite_many"));
        else
            place.Lay(kind, size, heaped.Contains(kind)).ForEach(each => each.PictureId("currency_sprite"));

        prize.tooltipButton = place.RoundButton(Look.Info, MathF.Max(SMALLEST_BUTTON, size * 0.3f))
            .At(Spot.TopRight, -size * 0.1f, -size * 0.06f).Hidden();

        Label amount = root.Text("", Look.BigNumber);
        card.txt = amount.With<TextHolder>();
        (card.txt.textEl, card.txt.useToKMB) = (amount, true);
        return (place, amount);
    }

    public static void LightUp(this Rect place, float size) =>
        place.Image("glow").Sized(size * 1.5f, size * 1.5f).At(Spot.Middle).Color = light;

    /// <param name="picture">Null shows nothing until the server's picture is loaded.</param>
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

    /// <summary>Shows all kinds of prizes side by side.</summary>
    /// <param name="layout">Creates the layout for one kind.</param>
    /// <param name="lineGap">If it is negative, each line covers the end of the previous one.</param>
    public static PrizePanel Stock(
        this Rect place, Func<string, ILayout<PrizePanelItem>> layout, int longestLine = 3, float gap = 0f, float lineGap = 0f)
    {
        PrizePanel panel = place.With<PrizePanel>();
        panel.shelf = place.Lines(longestLine, gap, lineGap);
        panel.items = [.. ((string[])[STEPS, COINS, GEMS, SHIELDS, ANIMAL_TOKENS])
            .Select(kind => new PrizePanelItemHolder { id = kind, template = layout(kind) })];
        panel.others = layout("Gift");
        return panel;
    }
}
