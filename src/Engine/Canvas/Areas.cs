namespace Kestrane.Engine;

/// <summary>New rectangles that hold others. Where there is room to spare, what they hold stands together at one spot.</summary>
public static class Areas
{
    public static Rect Area(this Component parent) => throw null!;
    public static Rect Row(this Component parent, float gap = 0f, Insets padding = default, Spot align = Spot.Middle)
        => throw null!;
    public static Rect Column(this Component parent, float gap = 0f, Insets padding = default, Spot align = Spot.Middle)
        => throw null!;

    /// <summary>Row by row from the upper left.</summary>
    public static Rect Grid(this Component parent, int columns, float gap = 0f, Insets padding = default) => throw null!;
}
