namespace Kestrane.Ombrix;

/// <summary>A table for this number of cards in this width. If there are more, they are drawn smaller.</summary>
internal sealed class CardTableLayout(float cardWidth, int columns, int lines, float gap) : CanvasLayout<CardTable>
{
    /// <summary>The number of cards in most sets. These are created in advance, so that the first set opens at once.</summary>
    public const int USUAL = 9;

    protected override void Build(Rect root, CardTable table)
    {
        table.cardSize = new Vector2(cardWidth, cardWidth * CardLayout.HEIGHT / CardLayout.WIDTH);
        table.gap = gap;
        table.room = (table.cardSize * new Vector2(columns, lines)) + (new Vector2(columns - 1, lines - 1) * gap);
        root.Sized(table.room.X, table.room.Y);
    }
}
