namespace Kestrane.Engine;

public sealed partial class Rect
{
    /// <summary>Ties the edges to a part of the parent, given in fractions, with insets at the lower left and the upper right.</summary>
    internal void Stretch(Vector2 from, Vector2 to, Vector2 lower, Vector2 upper)
    {
        IsPlaced = true;
        hold = null;
        (anchorMin, anchorMax) = (from, to);
        extent = -lower - upper;
        isFixedX = isFixedY = true;
        baseSize = size;
        basePosition = lower + pivot * extent;
        MarkParentStale();
    }

    /// <summary>Holds a spot of the rectangle, such as a corner, at the same spot of the parent, or at a distance from it.</summary>
    internal void Hang(Vector2 spot, Vector2 distance)
    {
        IsPlaced = true;
        anchorMin = anchorMax = spot;
        hold = spot;
        basePosition = distance;
        baseSize = Vector2.Zero;
        MarkParentStale();
    }

    /// <summary>Fixes the size. A side of 0 is as long as the content needs.</summary>
    internal void SetOwnSize(float width, float height)
    {
        (isFixedX, isFixedY) = (width > 0f, height > 0f);
        extent = new Vector2(width, height);
        MarkStale();
    }

    /// <summary>Fixes the width or the height, and leaves the other side as it is.</summary>
    internal void SetOwnLength(float length, bool isWidth)
    {
        if (isWidth)
            (isFixedX, extent.X) = (true, length);
        else
            (isFixedY, extent.Y) = (true, length);

        MarkStale();
    }

    internal void SetGrowth(float share)
    {
        Growth = share;
        MarkParentStale();
    }

    /// <summary>Places the rectangle in its parent's row, column or grid, counted from the upper left.</summary>
    internal void PutInOrder(Vector2 position)
    {
        IsArranged = true;
        hold = null;
        anchorMin = anchorMax = Vector2.UnitY;
        basePosition = new Vector2(position.X + pivot.X * Slot.X, (pivot.Y - 1f) * Slot.Y - position.Y);
        baseSize = Slot;
    }

    /// <summary>
    /// Makes the rectangle the content of a scroll view: it begins at the upper left, and is as long as its children. On a side that
    /// doesn't scroll, it is as broad as the parent.
    /// </summary>
    internal void BeContent(bool isLongX, bool isLongY)
    {
        IsPlaced = true;
        pivot = anchorMin = Vector2.UnitY;
        anchorMax = new Vector2(isLongX ? 0f : 1f, 1f);
        if (!isLongY)
            anchorMin.Y = 0f;

        (isFixedX, isFixedY) = (!isLongX, !isLongY);
        extent = Vector2.Zero;
        MarkParentStale();
    }

    private void SetAnchors(Vector2 min, Vector2 max)
    {
        if (min == anchorMin && max == anchorMax)
            return;

        Vector2 position = AnchoredPosition;
        (anchorMin, anchorMax) = (min, max);
        SetAnchoredPosition(position);

        // A side that is stretched between two anchors isn't sized by the content any more.
        if (min.X != max.X && !isFixedX)
            (isFixedX, extent.X) = (true, 0f);
        if (min.Y != max.Y && !isFixedY)
            (isFixedY, extent.Y) = (true, 0f);

        MarkParentStale();
    }
}
