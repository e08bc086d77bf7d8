namespace Kestrane.Ombrix;

/// <summary>The position of a pack's card, relative to the middle of the screen.</summary>
/// <param name="Degrees">Clockwise.</param>
internal readonly record struct CardSpread(Vector2 Position, float Degrees, float Scale)
{
    /// <summary>The heights of the fan: above the bag, and below the table.</summary>
    public const float RISEN = 240f, HELD = -250f;
    private const float FAN_SCALE = 0.86f;

    /// <summary>The fan turns around a point far below, like cards in a hand.</summary>
    private const float FAN_RADIUS = 1000f, WIDEST_FAN = 48f, WIDEST_STEP = 13f;

    private const float TABLE_HEIGHT = 390f, ROOM = 1016f, GAP = 20f;
    private const int COLUMNS = 4;

    /// <summary>The last card, alone and enlarged.</summary>
    public static readonly CardSpread Hero = new(new Vector2(0f, -250f), 0f, 1.4f);

    public static CardSpread InFan(int index, int count, float height)
    {
        float step = MathF.Min(WIDEST_STEP, WIDEST_FAN / count), degrees = (index - (count - 1) / 2f) * step;
        (float x, float y) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(new Vector2(x, y - 1f) * FAN_RADIUS + new Vector2(0f, height), degrees, FAN_SCALE);
    }

    /// <summary>The position in the rows above the last card.</summary>
    public static CardSpread OnTable(int index, int count)
    {
        int rows = (count + COLUMNS - 1) / COLUMNS, columns = (count + rows - 1) / rows;
        int row = index / columns, inRow = Math.Min(columns, count - row * columns);
        float scale = MathF.Min(1f, (ROOM - (columns - 1) * GAP) / columns / CardLayout.WIDTH);
        Vector2 step = new(CardLayout.WIDTH * scale + GAP, -CardLayout.HEIGHT * scale - GAP);
        Vector2 place = new(index % columns - (inRow - 1) / 2f, row - (rows - 1) / 2f);
        return new(step * place + new Vector2(0f, TABLE_HEIGHT), 0f, scale);
    }
}
