namespace Kestrane.Ombrix;

/// <param name="kind">The currency or prize type, which names the picture.</param>
internal sealed class CrateGoodsLayout(string kind, float size) : CanvasLayout<PromotionGameTooltip>
{
    protected override void Build(Rect root, PromotionGameTooltip prize)
    {
        root.Sized(size * 1.2f, size * 1.15f);
        (Rect picture, Label amount) = root.Goods(prize, kind, size);
        picture.At(Spot.Top);
        amount.Sized(size * 1.2f, 100f).At(Spot.Bottom);
    }
}
