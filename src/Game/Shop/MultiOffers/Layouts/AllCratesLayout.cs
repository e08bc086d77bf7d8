namespace Kestrane.Ombrix;

internal sealed class AllCratesLayout : CanvasLayout<StoreMultiOfferItem>
{
    private const float WIDTH = 640f;

    protected override void Build(Rect root, StoreMultiOfferItem item)
    {
        Rect row = root.Row(gap: 20f, padding: new(36f, 14f, 20f, 18f)).Background("chip");
        root.Sized(WIDTH, 140f);
        row.Fill();
        row.Text("All at once", Look.HeadingOnColor);
        Rect price = row.Area().Sized(276f, 112f);
        item.priceButton = price.PriceButton(Currencies.GEMS, 0);
        item.plainButton = price.SmallButton("", Look.Green, 276f).Hidden();
        item.clickButton = item.priceButton.button;
    }
}
