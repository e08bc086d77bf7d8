namespace Kestrane.Engine;

/// <summary>Lays out a single child as if there were any width, and scales it down where there isn't.</summary>
/// <param name="most">The largest size the child may take, even if the parent is smaller. Infinite: as much as the parent has.</param>
internal sealed class FittingOrder(Vector2 most) : ChildOrder
{
    public bool HasWidth => float.IsFinite(most.X);

    public override Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal)
    {
        if (!isFinal && HasWidth)
            room.X = float.PositiveInfinity;

        Vector2 taken = Vector2.Zero;
        foreach (Rect child in children)
        {
            child.Slot = child.Measure(float.PositiveInfinity);
            taken = Vector2.Max(taken, child.Slot * FindScale(child, Vector2.Min(room, most)));
        }

        return taken;
    }

    public override void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align)
    {
        foreach (Rect child in children)
        {
            child.LocalScale = new Vector3(FindScale(child, taken));
            child.PutInOrder(start + (taken - child.Slot) / 2f);
        }
    }

    private static float FindScale(Rect child, Vector2 room)
    {
        Vector2 share = room / Vector2.Max(child.Slot, Vector2.One);
        return Math.Clamp(MathF.Min(share.X, share.Y), 0f, 1f);
    }
}
