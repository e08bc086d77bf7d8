namespace Kestrane.Ombrix;

/// <summary>Lays out a set's cards in as few lines as possible, so that they are as large as possible.</summary>
public sealed class CardTable : Component
{
    /// <summary>The size of a card, and the gap between two.</summary>
    [SceneData] internal Vector2 cardSize;
    [SceneData] internal float gap;

    /// <summary>The space for all cards.</summary>
    [SceneData] internal Vector2 room;

    private readonly List<Rect> places = [];

    /// <summary>Adds a place in the middle. <see cref="Spread"/> moves it.</summary>
    public Rect AddPlace()
    {
        Rect place = this.Area().Sized(cardSize.X, cardSize.Y).At(Spot.Middle);
        places.Add(place);
        return place;
    }

    /// <summary>Lays out this number of places; the others stay empty.</summary>
    public void Spread(int count)
    {
        (int columns, float scale) = FindLargest(count);
        int lines = (count + columns - 1) / columns;
        Vector2 step = (cardSize * scale) + new Vector2(gap);
        for (int i = 0; i < Math.Min(count, places.Count); i++)
        {
            (int line, int column) = Math.DivRem(i, columns);
            int inLine = Math.Min(columns, count - (line * columns));
            places[i].At(Spot.Middle, (column - ((inLine - 1) / 2f)) * step.X, (((lines - 1) / 2f) - line) * step.Y);
            places[i].SetScale(scale);
        }
    }

    private (int Columns, float Scale) FindLargest(int count)
    {
        (int Columns, float Scale) largest = (1, 0f);
        for (int lines = 1; lines <= count; lines++)
        {
            int columns = (count + lines - 1) / lines;
            Vector2 share = (room - (new Vector2(columns - 1, lines - 1) * gap)) / (cardSize * new Vector2(columns, lines));
            float scale = MathF.Min(1f, MathF.Min(share.X, share.Y));
            if (scale > largest.Scale)
                largest = (columns, scale);
        }
        return largest;
    }
}
