namespace Kestrane.Engine;

/// <summary>Makes a rectangle a row, a column or a grid by placing its visible children. While disabled, it leaves them where they are.</summary>
public sealed class Arrangement : Component
{
    private readonly List<Rect> children = [];
    private ChildOrder order = null!;
    private Insets padding;
    private Vector2 align;

    /// <summary>Text in a row shrinks before it wraps, because a second line would change the height of the whole row.</summary>
    internal bool IsRow => order is LineOrder { IsRow: true };

    /// <summary>The child is scaled down to a fixed width, so the rectangle can't be made narrower for its siblings.</summary>
    internal bool HasWidth => order is FittingOrder { HasWidth: true };

    public override void Enabled() => Rect.MarkStale();

    internal void Set(ChildOrder childOrder, Insets insets, Spot spot)
    {
        order = childOrder;
        padding = insets;
        align = spot.ToFractions();
        Rect.MarkStale();
    }

    /// <summary>The size that all children need together when that much width is available.</summary>
    internal Vector2 Measure(Rect rect, float maxWidth)
    {
        Gather(rect);
        Vector2 room = new Vector2(maxWidth, float.PositiveInfinity) - padding.Sum;
        return order.FindSlots(children, room, isFinal: false) + padding.Sum;
    }

    internal void Arrange(Rect rect)
    {
        Gather(rect);
        Vector2 room = rect.SettledSize - padding.Sum;
        Vector2 taken = order.FindSlots(children, room, isFinal: true);
        Vector2 start = new Vector2(padding.Left, padding.Top) + (room - taken) * new Vector2(align.X, 1f - align.Y);
        order.Place(children, start, taken, align);
    }

    private void Gather(Rect rect)
    {
        children.Clear();
        foreach (Transform child in rect.ChildSpan)
        {
            if (child is Rect { IsInOrder: true } inOrder)
                children.Add(inOrder);
        }
    }
}
