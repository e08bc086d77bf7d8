namespace Kestrane.Engine;

/// <summary>
/// A rectangle on a canvas. 1080 x 1920 units always fit in; in a longer or wider window the canvas is longer or wider.
/// Reading a size, a corner or a position first lays out what has changed, so it is never out of date.
/// </summary>
public sealed class Rect : Transform
{
    /// <summary>The part of the parent that its edges are tied to, from (0, 0) to (1, 1). They move with it.</summary>
    public Vector2 AnchorMin { get; set; }
    public Vector2 AnchorMax { get; set; }

    /// <summary>
    /// The point it turns and scales about, in fractions of its own size. Setting it leaves <see cref="AnchoredPosition"/>,
    /// so the rectangle moves.
    /// </summary>
    public Vector2 Pivot { get; set; }

    /// <summary>From the middle of the anchors to the pivot, in units.</summary>
    public Vector2 AnchoredPosition { get; set; }
    public Vector2 Size { get; set; }

    /// <summary>What has a higher order lies on top of the canvas, wherever it is in the tree. 0 unless set.</summary>
    public int Order { get; set; }

    /// <summary>In the world: lower left, upper left, upper right, lower right.</summary>
    public IReadOnlyList<Vector3> Corners { get; }

    /// <summary>
    /// The position on this canvas that is seen at a point of the window. A reward that flies from the board to its counter
    /// starts at <c>canvas.FromWindow(pillar.WindowPoint)</c>.
    /// </summary>
    public Vector3 FromWindow(Vector2 windowPoint) => throw null!;
}
