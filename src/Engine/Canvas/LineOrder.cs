namespace Kestrane.Engine;

internal sealed class LineOrder(bool isRow, float gap) : ChildOrder
{
    private readonly int along = isRow ? 0 : 1;
    private readonly int across = isRow ? 1 : 0;

    public bool IsRow => isRow;

    public override Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal)
    {
        float length = MathF.Max(0f, gap * (children.Count - 1));
        float shares = 0f;
        foreach (Rect child in children)
        {
            shares += child.Growth;
            child.Slot = isFinal && child.Growth > 0f ? Vector2.Zero : child.Measure(room.X);
            length += child.Slot[along];
        }

        if (isRow && length > room.X && (isFinal || shares == 0f))
            length -= Squeeze(children, length - room.X);

        if (isFinal && shares > 0f)
        {
            float spare = MathF.Max(0f, room[along] - length);
            ShareOut(children, spare / shares, room[across]);
            length += spare;
        }

        float thickness = 0f;
        foreach (Rect child in children)
            thickness = MathF.Max(thickness, child.Slot[across]);

        // A row with a child that grows takes all the width it can get.
        if (isRow && shares > 0f && float.IsFinite(room.X))
            length = MathF.Max(length, room.X);

        return isRow ? new Vector2(length, thickness) : new Vector2(thickness, length);
    }

    public override void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align)
    {
        float fraction = isRow ? 1f - align.Y : align.X;
        Vector2 position = start;
        foreach (Rect child in children)
        {
            position[across] = start[across] + (taken[across] - child.Slot[across]) * fraction;
            child.PutInOrder(position);
            position[along] += child.Slot[along] + gap;
        }
    }

    private void ShareOut(List<Rect> children, float spareForOne, float thickness)
    {
        foreach (Rect child in children)
        {
            if (child.Growth > 0f)
                child.Slot = isRow
                    ? new Vector2(child.Growth * spareForOne, thickness)
                    : new Vector2(thickness, child.Growth * spareForOne);
        }
    }

    /// <summary>Takes the excess width from the children that hold text. Returns how much was taken.</summary>
    private static float Squeeze(List<Rect> children, float excess)
    {
        float textWidth = 0f;
        foreach (Rect child in children)
            textWidth += child.HoldsText ? child.Slot.X : 0f;

        if (textWidth == 0f)
            return 0f;

        float kept = MathF.Max(0f, 1f - excess / textWidth);
        float saved = 0f;
        foreach (Rect child in children)
        {
            if (!child.HoldsText)
                continue;

            float width = child.Slot.X;
            child.Slot = child.Measure(width * kept);
            saved += width - child.Slot.X;
        }

        return saved;
    }
}
