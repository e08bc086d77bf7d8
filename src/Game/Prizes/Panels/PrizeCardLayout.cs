namespace Kestrane.Ombrix;

/// <summary>A prize as a picture with its amount below it.</summary>
/// <param name="kind">The prize's key. Currencies have a picture of that name.</param>
/// <param name="hasTooltip">Whether a press shows details, if there are any.</param>
internal sealed class PrizeCardLayout(string kind, float size, bool hasTooltip = true) : CanvasLayout<PrizeCard>
{
    /// <summary>The number lies over the foot of the picture, so that both are read as one.</summary>
    private const float OVERLAP = 0.2f;
    private const float BIG = 180f, SMALL = 100f;

    protected override void Build(Rect root, PrizeCard prize)
    {
        root.PopsIn();
        if (hasTooltip)
            prize.tooltip = root.With<PrizeTooltip>();
        Rect column = root.Column(gap: -OVERLAP * size);
        Card card = prize.card = column.With<Card>();

        card.image = column.Image(kind).Sized(size, size).PictureId("currency_sprite");
        card.image.KeepsAspect = true;
        card.lockColor = Look.Unknown;

        Label amount = column.Text("", size > BIG ? Look.BigNumber : size < SMALL ? Look.Number with { Size = 36f } : Look.Number);
        card.txt = amount.With<TextHolder>();
        (card.txt.textEl, card.txt.useToKMB) = (amount, kind != PrizePanels.CHARACTER);
    }
}
