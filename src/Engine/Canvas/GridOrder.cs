namespace Kestrane.Engine;

/// <summary>Places children row by row, in columns of the same width. A child stands in the middle of its cell, or fills it if it grows.</summary>
internal sealed class GridOrder(int columns, float gap, float lineGap) : ChildOrder
{
    public override Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal)
    {
        if (children.Count == 0)
            return Vector2.Zero;

        float mostWidth = (room.X - gap * (columns - 1)) / columns;
        float width = 0f;
        foreach (Rect child in children)
        {
            child.Slot = child.Measure(mostWidth);
            width = MathF.Max(width, child.Growth > 0f && float.IsFinite(mostWidth) ? mostWidth : child.Slot.X);
        }

        float height = -lineGap;
        for (int start = 0; start < children.Count; start += columns)
        {
            float rowHeight = FindRowHeight(children, start);
            height += rowHeight + lineGap;
            for (int i = start; i < Math.Min(start + columns, children.Count); i++)
            {
                if (children[i].Growth > 0f)
                    children[i].Slot = new Vector2(width, rowHeight);
            }
        }

        return new Vector2(width * columns + gap * (columns - 1), height);
    }

    public override void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align)
    {
        float width = (taken.X + gap) / columns - gap;
        float top = start.Y;
        for (int first = 0; first < children.Count; first += columns)
        {
            var cell = new Vector2(width, FindRowHeight(children, first));
            for (int i = first; i < Math.Min(first + columns, children.Count); i++)
            {
                var corner = new Vector2(start.X + (i - first) * (width + gap), top);
                children[i].PutInOrder(corner + (cell - children[i].Slot) / 2f);
            }

            top += cell.Y + lineGap;
        }
    }

    private float FindRowHeight(List<Rect> children, int start)
    {
        float height = 0f;
        for (int i = start; i < Math.Min(start + columns, children.Count); i++)
            height = MathF.Max(height, children[i].Slot.Y);

        return height;
    }
}
