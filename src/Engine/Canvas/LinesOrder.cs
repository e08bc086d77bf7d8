namespace Kestrane.Engine;

/// <summary>
/// Places children from left to right in as many lines as they need. The lines hold about the same number of children, and each is centred.
/// </summary>
internal sealed class LinesOrder(int longest, float gap, float lineGap) : ChildOrder
{
    public override Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal)
    {
        foreach (Rect child in children)
            child.Slot = child.Measure(room.X);

        Vector2 taken = Vector2.Zero;
        int length = FindLength(children);
        for (int first = 0; first < children.Count; first += length)
        {
            Vector2 line = MeasureLine(children, first, length);
            taken = new Vector2(MathF.Max(taken.X, line.X), taken.Y + line.Y + (first > 0 ? lineGap : 0f));
        }

        return taken;
    }

    public override void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align)
    {
        int length = FindLength(children);
        float top = start.Y;
        for (int first = 0; first < children.Count; first += length)
        {
            Vector2 line = MeasureLine(children, first, length);
            float left = start.X + (taken.X - line.X) / 2f;
            for (int i = first; i < Math.Min(first + length, children.Count); i++)
            {
                children[i].PutInOrder(new Vector2(left, top + (line.Y - children[i].Slot.Y) / 2f));
                left += children[i].Slot.X + gap;
            }

            top += line.Y + lineGap;
        }
    }

    private int FindLength(List<Rect> children)
    {
        int lines = Math.Max(1, (children.Count + longest - 1) / longest);
        return Math.Max(1, (children.Count + lines - 1) / lines);
    }

    private Vector2 MeasureLine(List<Rect> children, int first, int length)
    {
        Vector2 line = new(-gap, 0f);
        for (int i = first; i < Math.Min(first + length, children.Count); i++)
            line = new Vector2(line.X + children[i].Slot.X + gap, MathF.Max(line.Y, children[i].Slot.Y));

        return line;
    }
}
