namespace Kestrane.Ombrix;

/// <summary>The prizes of the present game, in a corner of its scene. The panel grows line by line.</summary>
internal sealed class WinningsLayout(string title = "Won so far", int longestLine = 4) : CanvasLayout<Winnings>
{
    private const float PRIZE_SIZE = 92f;

    protected override void Build(Rect root, Winnings winnings)
    {
        Rect column = root.Column(gap: 8f, padding: new(28f, 18f, 28f, 26f)).Background("chip");
        winnings.plate = column.WithOne<Image>();
        winnings.plate.IsEnabled = false;
        winnings.title = column.Text(title, Look.Caption with { Color = Look.Gold, Size = 38f }).Hidden();
        winnings.prizes = column.PrizesInLines(PRIZE_SIZE, longestLine);
    }
}
