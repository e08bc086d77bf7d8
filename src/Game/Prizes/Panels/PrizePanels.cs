namespace Kestrane.Ombrix;

/// <summary>Prizes side by side, whichever there are.</summary>
internal static class PrizePanels
{
    /// <summary>A new character: its face and its name.</summary>
    public const string CHARACTER = "Character";

    /// <summary>Below a picture, at most.</summary>
    private const float AMOUNT_HEIGHT = 60f;

    private static readonly string[] kinds = ["CN", "ST", "GM", "XP", "SH", "AT", "PC", "Gift", CHARACTER], cards = ["ConsumableCard", "SeasonalCard", "MidChaseCard"];

    /// <param name="size">Of a prize's picture.</param>
    public static PrizePanel Prizes(this Component parent, float size = 140f) => AddPrizes(parent.Row(gap: size * 0.25f), size);

    /// <summary>For a place as high as one of them and so wide: more of them are smaller.</summary>
    public static PrizePanel PrizesWithin(this Component parent, float size, float width, bool hasTooltips = true)
    {
        const int SHORTEST_LINE = 3;
        PrizePanel panel = parent.PrizesInLines(size, Math.Max(SHORTEST_LINE, (int)(width / (size * 1.2f))), hasTooltips);
        panel.OnShown.Add(_ =>
        {
            Vector2 share = new Vector2(width, size + AMOUNT_HEIGHT) / Vector2.Max(Vector2.One, panel.Rect.Size);
            panel.SetScale(MathF.Min(1f, MathF.Min(share.X, share.Y)));
        });
        return panel;
    }

    /// <summary>The same where there may be many.</summary>
    public static PrizePanel PrizesInLines(this Component parent, float size, int longest, bool hasTooltips = true) =>
        AddPrizes(parent.Lines(longest, size * 0.25f, size * 0.25f), size, hasTooltips);

    private static PrizePanel AddPrizes(Rect place, float size, bool hasTooltips = true)
    {
        PrizePanel panel = place.With<PrizePanel>();
        panel.items =
        [
            .. kinds.Select(kind => new PrizePanelItemHolder { id = kind, template = new PrizeCardLayout(kind, size, hasTooltips) }),
            .. cards.Select(kind => new PrizePanelItemHolder { id = kind, template = new CardPreviewLayout(size) }),
        ];
        panel.others = new PrizeCardLayout("Gift", size, hasTooltips);
        return panel;
    }

    /// <summary>Round, for one thing that is won.</summary>
    public static Image Plate(this Component parent, float size) => parent.Image("prizePlate").Sized(size, size * 330f / 320f);

    /// <summary>A round plate for one prize, whose amount hangs over its lower rim. Of several it says how many more there are.</summary>
    public static Image PrizePlate(this Component parent, float size, out PrizePanel prize)
    {
        Image plate = parent.Plate(size);
        prize = plate.Prizes(size * 0.66f);
        prize.At(Spot.Top, y: size * 0.15f);
        prize.isForOne = true;
        prize.tooltip = plate.With<PrizeTooltip>();
        prize.more = plate.Text("", Look.Caption with { Color = Look.Gold }).At(Spot.TopLeft, size * -0.02f, size * -0.04f).Hidden();
        return plate;
    }
}
