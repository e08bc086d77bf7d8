namespace Kestrane.Ombrix;

internal sealed class BuildAllButtonLayout : CanvasLayout<IslandBuildAllButton>
{
    private const float WIDTH = 560f;
    private const float HEIGHT = 112f;

    protected override void Build(Rect root, IslandBuildAllButton view)
    {
        root.Sized(WIDTH, HEIGHT);
        view.button = root.Button("", Look.Green).Fill().PopsIn().Hidden();
        Rect content = view.button.Area().Fill(24f).Row(gap: 16f).At(Spot.Middle, y: 6f);
        view.titleText = content.Text("", Look.Number);
        content.Image("coin").Sized(60f, 60f).IgnoresPresses = true;
        view.priceText = content.Text("", Look.Number);
        Rect gains = root.Row(gap: 8f, padding: new(14f, 2f, 22f, 6f)).Background("chip").At(Spot.TopRight, -12f, -34f).PopsIn().Hidden();
        gains.Image(Currencies.STARS).Sized(40f, 40f);
        view.xpText = gains.Text("", Look.Caption);
        view.energy = gains.Row(gap: 8f);
        view.energy.Image(Currencies.STEPS).Sized(40f, 40f);
        view.stText = view.energy.Text("", Look.Caption);
        view.OnShow.Add(gains.PopIn);
        view.OnHide.Add(gains.PopOut);
        view.originalPriceText = view.button.Text("", Look.Caption).At(Spot.Top, -76f, -42f);
        view.originalPriceText.StrikeOut();
        view.saleRibbon = view.button.Image("badge").Sized(124f, 76f).At(Spot.TopLeft, -52f, -40f).Breathes();
        view.saleText = view.saleRibbon.Text("", Look.Count);
        view.OnShow.Add(view.button.PopIn);
        view.OnHide.Add(view.button.PopOut);
    }
}
