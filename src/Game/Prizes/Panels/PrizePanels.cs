using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>Panels that show any prizes side by side.</summary>
internal static class PrizePanels
{
    /// <summary>The key of a new character, which is shown with its face and name.</summary>
    public const string CHARACTER = "Character";

    /// <summary>The largest height of the amount below a picture.</summary>
    private const float AMOUNT_HEIGHT = 60f;
    private const float SMALL_PLATE = 100f;
    private const int SHORTEST_LINE = 3, LONGEST_LINE = 5;

    /// <summary>The gap between two prizes, as a share of their size.</summary>
    private const float GAP = 0.25f;

    private static readonly string[] kinds = [COINS, STEPS, GEMS, STARS, BLUE_STARS, SHIELDS, ANIMAL_TOKENS, AXES, "Gift", CHARACTER],
        cards = ["ConsumableCard", "SeasonalCard", "MidChaseCard"];

    /// <summary>A panel that is at most as wide as its parent: more prizes are shown smaller, and very many in several lines.</summary>
    /// <param name="size">The size of a prize's picture.</param>
    public static PrizePanel Prizes(this Component parent, float size = 140f) => AddFitted(parent.Fitted(), size, LONGEST_LINE);

    /// <summary>A panel of a fixed width, in which more prizes are shown smaller.</summary>
    public static PrizePanel PrizesWithin(this Component parent, float size, float width, bool hasTooltips = true)
    {
        // With twice as many as fit at full size, two lines are as large as one.
        int longestLine = Math.Max(SHORTEST_LINE, (int)(2f * width / (size * (1f + GAP))));
        return AddFitted(parent.Fitted(width, size + AMOUNT_HEIGHT), size, longestLine, hasTooltips);
    }

    /// <summary>A panel with lines of that many prizes. The prizes keep their size, so the view has to have room for them.</summary>
    public static PrizePanel PrizesInLines(this Component parent, float size, int longest, bool hasTooltips = true) =>
        AddPrizes(AddLines(parent, size, longest), size, hasTooltips);

    private static PrizePanel AddFitted(Rect place, float size, int longestLine, bool hasTooltips = true)
    {
        PrizePanel panel = AddPrizes(place, size, hasTooltips);
        panel.shelf = AddLines(place, size, longestLine);
        return panel;
    }

    private static Rect AddLines(Component parent, float size, int longest) => parent.Lines(longest, size * GAP, size * GAP);

    private static PrizePanel AddPrizes(Rect place, float size, bool hasTooltips)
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

    /// <summary>A round plate for a single prize.</summary>
    public static Image Plate(this Component parent, float size) => parent.Image("prizePlate").Sized(size, size * 330f / 320f);

    /// <summary>
    /// A round plate for one prize, with the amount over its lower rim. If there are several prizes, it shows the number of the others.
    /// </summary>
    public static Image PrizePlate(this Component parent, float size, out PrizePanel prize)
    {
        Image plate = parent.Plate(size);
        prize = plate.PrizesInLines(size * 0.66f, longest: 1);
        prize.At(Spot.Top, y: size * 0.15f);
        prize.isForOne = true;
        prize.tooltip = plate.With<PrizeTooltip>();

        // On a small plate, the number of further prizes stands at the corner, where it doesn't cover the prize.
        (float textSize, float outside) = size < SMALL_PLATE ? (28f, 0.14f) : (Look.Caption.Size, 0.04f);
        prize.more = plate.Text("", Look.Caption with { Color = Look.Gold, Size = textSize })
            .At(Spot.TopLeft, size * -outside, size * -outside).Hidden();
        return plate;
    }
}
