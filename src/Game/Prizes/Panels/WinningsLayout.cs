namespace Kestrane.Ombrix;

/// <summary>The prizes of the present game, in a corner of its scene. The panel grows line by line.</summary>
internal sealed class WinningsLayout(string title = "Won so far", int longestLine = 4) : CanvasLayout<Winnings>
{
    private const float PRIZE_SIZE = 92f;

    protected override void Build(Rect root, Winnings winnings)
    {
        Rect column = root.Column(gap: 8f);
        winnings.title = column.Text(title, Look.Caption with { Color = Look.Gold, Size = 38f }).Hidden();
        winnings.prizes = column.PrizesInLines(PRIZE_SIZE, longestLine);
    }
}
