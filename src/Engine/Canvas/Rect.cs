namespace Kestrane.Engine;

/// <summary>
/// A rectangle on a canvas. 1080 x 1920 units always fit in; in a longer or wider window the canvas is longer or wider.
/// Reading a size, a corner or a position first lays out what has changed, so it is never out of date.
/// </summary>
public sealed partial class Rect : Transform
{
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);

    /// <summary>The rectangle at the top of the tree, which is the whole canvas.</summary>
    public Rect Outermost
    {
        get
        {
            Rect top = this;
            while (top.Parent is Rect above)
                top = above;

            return top;
        }
    }

    /// <summary>The part of the parent to which the edges are tied, from (0, 0) to (1, 1). The edges move with it.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => SetAnchors(value, anchorMax);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => SetAnchors(anchorMin, value);
    }

    /// <summary>
    /// The point about which the rectangle turns and scales, in fractions of its size. Setting it keeps <see cref="AnchoredPosition"/>, so
    /// the rectangle moves.
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            if (pivot == value)
                return;

            Vector2 position = AnchoredPosition;
            pivot = value;
            AnchoredPosition = position;
            MarkStale();
        }
    }

    /// <summary>
    /// The way from the anchors to the pivot, in units. Where the anchors lie apart, it starts at the point between them that corresponds
    /// to the pivot.
    /// </summary>
    public Vector2 AnchoredPosition
    {
        get
        {
            BeforeRead();
            return GetAnchoredPosition();
        }
        set
        {
            BeforeRead();
            SetAnchoredPosition(value);
            PlaceInParent();
        }
    }

    /// <summary>As large as the content, until a size is set.</summary>
    public Vector2 Size
    {
        get
        {
            BeforeRead();
            return size;
        }
        set
        {
            BeforeRead();
            if (size == value && isFixedX && isFixedY)
                return;

            extent = value - (anchorMax - anchorMin) * GetParentSize();
            isFixedX = isFixedY = true;
            MarkStale();
        }
    }

    /// <summary>
    /// Rectangles with a higher order are drawn on top of the canvas, wherever they are in the tree, and aren't cut by masks above them. 0
    /// unless set.
    /// </summary>
    public int Order { get; set; }

    /// <summary>In the world: lower left, upper left, upper right, lower right.</summary>
    public IReadOnlyList<Vector3> Corners
    {
        get
        {
            Matrix4x4 toWorld = WorldMatrix;
            Vector2 min = Min, max = Min + size;
            return
            [
                Vector3.Transform(new Vector3(min, 0f), toWorld),
                Vector3.Transform(new Vector3(min.X, max.Y, 0f), toWorld),
                Vector3.Transform(new Vector3(max, 0f), toWorld),
                Vector3.Transform(new Vector3(max.X, min.Y, 0f), toWorld),
            ];
        }
    }

    /// <summary>The lower left corner in its own units, with the pivot at (0, 0).</summary>
    internal Vector2 Min => -pivot * size;

    /// <summary>
    /// The position on this canvas that is seen at a point of the window. A reward that flies from the board to its counter
    /// starts at <c>canvas.FromWindow(pillar.WindowPoint)</c>.
    /// </summary>
    public Vector3 FromWindow(Vector2 windowPoint) =>
        FindPoint(windowPoint) is Vector2 point ? ToWorld(new Vector3(point, 0f)) : Position;

    /// <summary>
    /// The point of the rectangle's plane that is seen at a point of the window, in the rectangle's units with the pivot at (0, 0). Null if
    /// the plane is seen from the side, or not at all.
    /// </summary>
    internal Vector2? FindPoint(Vector2 windowPoint) =>
        Host.Canvases.FindSight(this, windowPoint)?.Meet(WorldMatrix, out _);

    private protected override Vector2 FindWindowPoint() => Host.Canvases.ToWindow(this, Position);
}
