namespace Kestrane.Ombrix;

[Asset("unlockBar", Label = "Gallery")]
internal sealed class UnlockProgressLayout : CanvasLayout<UnlockProgress>
{
    private const float WIDTH = 840f;

    protected override void Build(Rect root, UnlockProgress bar)
    {
        new PrizeBarLayout("Green", sign: "hammer", width: WIDTH, isFlat: true).Dress(root, bar);
        root.PopsIn();
        bar.clickButton = root.With<Button>();
        bar.OnClick.Add(root.Sound("tap").Play);
        bar.words = root.Text("", Look.Caption with { Size = 36f }).At(Spot.Bottom, y: -40f);
    }
}
