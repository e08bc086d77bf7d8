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

        Label given = bar.amountCounter.picture!.GivenAmount(Spot.Middle);
        bar.amountCounter.OnValueChange.Add(change =>
        {
            if (change > 0)
                given.ShowGiven(change);
        });

        // The text needs a background, because the island is behind it.
        Rect plate = root.Row(padding: new(24f, 2f, 24f, 8f)).Background("chip").At(Spot.Bottom, y: -52f);
        bar.words = plate.Text("", Look.Caption with { Size = 34f });
    }
}
