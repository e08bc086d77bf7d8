namespace Kestrane.Ombrix;

internal sealed class GoodsAmountLayout : CanvasLayout<GoodsAmount>
{
    protected override void Build(Rect root, GoodsAmount amount) => amount.text = root.Text("", Look.BigNumber).Sized(220f, 110f);
}
