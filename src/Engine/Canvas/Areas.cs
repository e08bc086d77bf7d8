namespace Kestrane.Engine;

/// <summary>Adds rectangles that arrange their children. If there is room to spare, the children stand together at the given spot.</summary>
public static class Areas
{
    public static Rect Area(this Component parent) => parent.Add<Rect>("Area");

    public static Rect Row(this Component parent, float gap = 0f, Insets padding = default, Spot align = Spot.Middle)
        => Arrange(parent.Add<Rect>("Row"), new LineOrder(isRow: true, gap), padding, align);

    public static Rect Column(this Component parent, float gap = 0f, Insets padding = default, Spot align = Spot.Middle)
        => Arrange(parent.Add<Rect>("Column"), new LineOrder(isRow: false, gap), padding, align);

    /// <summary>A row that continues on further lines when it has more children than fit on one.</summary>
    /// <param name="lineGap">Below 0, each line covers the end of the one above it.</param>
    public static Rect Lines(this Component parent, int longest, float gap = 0f, float lineGap = 0f)
        => Arrange(parent.Add<Rect>("Lines"), new LinesOrder(longest, gap, lineGap), default, Spot.Middle);

    /// <summary>Places the children row by row, from the upper left.</summary>
    /// <param name="lineGap">The gap between two rows, if it isn't that between two columns.</param>
    public static Rect Grid(this Component parent, int columns, float gap = 0f, Insets padding = default, float? lineGap = null)
        => Arrange(parent.Add<Rect>("Grid"), new GridOrder(columns, gap, lineGap ?? gap), padding, Spot.Top);

    /// <summary>Holds one child, which is scaled down if it is larger than the given size or, without one, than the parent.</summary>
    public static Rect Fitted(this Component parent, float width = float.PositiveInfinity, float height = float.PositiveInfinity)
        => Arrange(parent.Add<Rect>("Fitted"), new FittingOrder(new Vector2(width, height)), default, Spot.Middle);

    private static Rect Arrange(Rect area, ChildOrder order, Insets padding, Spot align)
    {
        area.With<Arrangement>().Set(order, padding, align);
        return area;
    }
}
