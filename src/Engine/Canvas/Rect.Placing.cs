namespace Kestrane.Engine;

public sealed partial class Rect
{
    /// <summary>Ties the edges to the parent, that far inside.</summary>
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

    /// <summary>Holds one of its spots at the same spot of the parent, or so far from there.</summary>
    internal void Hang(Vector2 spot, Vector2 distance)
    {
        IsPlaced = true;
        anchorMin = anchorMax = spot;
        hold = spot;
        basePosition = distance;
        baseSize = Vector2.Zero;
        MarkParentStale();
    }

    /// <summary>0 leaves that side to the content.</summary>
    internal void SetOwnSize(float width, float height)
    {
        (isFixedX, isFixedY) = (width > 0f, height > 0f);
        extent = new Vector2(width, height);
        MarkStale();
    }

    /// <summary>The other side stays as it is.</summary>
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

    /// <summary>Puts it at a place in its parent, counted from the upper left.</summary>
    internal void PutInOrder(Vector2 position)
    {
        IsArranged = true;
        hold = null;
        anchorMin = anchorMax = Vector2.UnitY;
        basePosition = new Vector2(position.X + pivot.X * Slot.X, (pivot.Y - 1f) * Slot.Y - position.Y);
        baseSize = Slot;
    }

    /// <summary>
    /// What a scroll view moves: it begins at the upper left, is as long as what it holds, and as broad as the parent on the
    /// sides where it can't be moved.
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

        // Between edges that are tied apart, it is no longer the content that says how large it is.
        if (min.X != max.X && !isFixedX)
            (isFixedX, extent.X) = (true, 0f);
        if (min.Y != max.Y && !isFixedY)
            (isFixedY, extent.Y) = (true, 0f);

        MarkParentStale();
    }
}
