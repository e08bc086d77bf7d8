namespace Kestrane.Ombrix;

/// <summary>What is in a crate.</summary>
/// <param name="kind">Currencies have a picture of that name.</param>
internal sealed class CrateGoodsLayout(string kind, float size) : CanvasLayout<PrizeCard>
{
    protected override void Build(Rect root, PrizeCard prize)
    {
        root.Sized(size * 1.2f, size * 1.15f);
        Card card = prize.card = root.With<Card>();
        card.dynamicImageHolder = root.With<DynamicImageHolder>();
        root.Goods(kind, size, card.dynamicImageHolder).At(Spot.Top);
        Label amount = root.Text("", Look.BigNumber).Sized(size * 1.2f, 100f).At(Spot.Bottom);
        card.txt = amount.With<TextHolder>();
        (card.txt.textEl, card.txt.useToKMB) = (amount, true);
    }
}
