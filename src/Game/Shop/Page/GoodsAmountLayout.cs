namespace Kestrane.Ombrix;

/// <param name="kind">The currency or prize type, which names the picture.</param>
internal sealed class GoodsAmountLayout(string kind) : CanvasLayout<GoodsAmount>
{
    protected override void Build(Rect root, GoodsAmount amount)
    {
        amount.tooltip = root.With<PrizeTooltip>();
        Rect row = root.Row(gap: 8f);
        amount.picture = row.Image(kind).Sized(96f, 96f).PictureId("currency_sprite").Hidden();
        amount.picture.KeepsAspect = true;
        amount.text = row.Text("", Look.BigNumber);
    }
}
