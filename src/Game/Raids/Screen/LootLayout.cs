namespace Kestrane.Ombrix;

/// <summary>The coins of a raid, as the largest number on the screen.</summary>
internal sealed class LootLayout(float width = 600f) : CanvasLayout<Loot>
{
    private const float HEIGHT = 184f;

    private static readonly TextStyle number = Look.BigNumber with { Size = 114f, Color = Look.Gold };

    protected override void Build(Rect root, Loot loot)
    {
        root.Sized(width, HEIGHT).Background("chip");
        Image coin = root.Image("coin").Sized(130f, 130f).At(Spot.Left, 16f, 4f);
        loot.counter = root.With<Counter>();
        loot.counter.text = root.Text("0", number).Fill(new(150f, 4f, 28f, 12f));
        loot.counter.picture = coin.Transform;
        loot.counter.OnBeat.Add(coin.Beat);

        loot.badge = root.Image("buttonRound").Sized(124f, 124f).At(Spot.TopRight, -20f, -78f).Hidden();
        loot.factor = loot.badge.Text("", Look.Count with { Size = 56f }).Fill(18f);
        loot.factor.IsOneLine = true;
    }
}
