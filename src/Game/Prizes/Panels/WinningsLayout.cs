namespace Kestrane.Ombrix;

/// <summary>In a corner of a game's scene: it grows line by line.</summary>
internal sealed class WinningsLayout(string title = "Won so far", float size = 92f, int longestLine = 4) : CanvasLayout<Winnings>
{
    protected override void Build(Rect root, Winnings winnings)
    {
        Rect column = root.Column(gap: 8f);
        winnings.title = column.Text(title, Look.Caption with { Color = Look.Gold, Size = 38f }).Hidden();
        winnings.prizes = column.PrizesInLines(size, longestLine);
    }
}
