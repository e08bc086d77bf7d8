namespace Kestrane.Ombrix;

/// <summary>Has room for so many cards of that width. More of them are smaller.</summary>
internal sealed class CardTableLayout(float cardWidth, int columns, int lines, float gap) : CanvasLayout<CardTable>
{
    /// <summary>Cards of most sets. So many are made ahead, as the first set has to open at once.</summary>
    public const int USUAL = 9;

    protected override void Build(Rect root, CardTable table)
    {
        table.cardSize = new Vector2(cardWidth, cardWidth * CardLayout.HEIGHT / CardLayout.WIDTH);
        table.gap = gap;
        table.room = (table.cardSize * new Vector2(columns, lines)) + (new Vector2(columns - 1, lines - 1) * gap);
        root.Sized(table.room.X, table.room.Y);
    }
}
