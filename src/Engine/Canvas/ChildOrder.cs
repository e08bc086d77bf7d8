namespace Kestrane.Engine;

internal abstract class ChildOrder
{
    /// <summary>
    /// Gives each child its <see cref="Rect.Slot"/> and answers how much room they take together. Finally the room is all
    /// there is, and shares of it are given out; before that it is as much as there could be.
    /// </summary>
    public abstract Vector2 FindSlots(List<Rect> children, Vector2 room, bool isFinal);

    /// <summary>Puts them side by side, counted from the upper left. Their slots are known.</summary>
    public abstract void Place(List<Rect> children, Vector2 start, Vector2 taken, Vector2 align);
}
