namespace Kestrane.Engine;

internal abstract class ChildOrder
{
    /// <summary>
    /// Sets each child's <see cref="Rect.Slot"/>, and returns the room that all children take together. If <paramref name="isFinal"/>, the
    /// room is what there really is, and children that grow share what is left of it. Before that, it is only the most that there could be.
    /// </summary>
    public abstract Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal);

    /// <summary>Places the children from the upper left on. Their slots are set already.</summary>
    public abstract void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align);
}
