namespace Kestrane.Engine;

public sealed partial class Rect
{
    /// <summary>The part of a button's height on which its text may stand; the rest is rim and shadow.</summary>
    private const float FACE = 0.85f;

    private Vector2 size;

    /// <summary>What the rectangle's own size adds to the room between its anchors.</summary>
    private Vector2 extent;
    private bool isFixedX, isFixedY;

    /// <summary>The content has changed since the children were last laid out.</summary>
    private bool isStale = true;

    /// <summary>The anchored position when the rectangle had <see cref="baseSize"/>.</summary>
    private Vector2 basePosition;
    private Vector2 baseSize;

    /// <summary>The point of the rectangle that stays in place when its size changes; the pivot unless set.</summary>
    private Vector2? hold;

    private Vector2 placedAt = new(float.NaN);

    private float measuredFor = float.NaN;
    private Vector2 measured;

    /// <summary>The rectangle was placed by hand: rows, columns and grids leave it out, and it doesn't enlarge its parent.</summary>
    internal bool IsPlaced { get; private set; }

    /// <summary>The rectangle's share of the room left over in its row or column; 0 keeps its natural size.</summary>
    internal float Growth { get; private set; }

    /// <summary>A row, column or grid decides the position.</summary>
    internal bool IsArranged { get; private set; }

    /// <summary>The size that the row, column or grid has assigned.</summary>
    internal Vector2 Slot { get; set; }

    internal bool HasOwnWidth => isFixedX;
    internal bool HasOwnHeight => isFixedY;

    internal Vector2 SettledSize => size;

    /// <summary>In a column the width is fixed, but the rectangle may become higher.</summary>
    internal bool IsInColumn =>
        !IsPlaced && Parent is Rect parent && parent.SceneObject.Get<Arrangement>() is { IsRow: false };

    /// <summary>Text can wrap or shrink, so a rectangle with text in it may be made narrower than it wants to be.</summary>
    internal bool HoldsText
    {
        get
        {
            if (isFixedX || SceneObject.Get<Label>() is not null)
                return !isFixedX;
            if (SceneObject.Get<Arrangement>() is { HasWidth: true })
                return false;

            foreach (Transform child in ChildSpan)
            {
                if (child is Rect { IsInOrder: true, HoldsText: true })
                    return true;
            }

            return false;
        }
    }

    /// <summary>Whether a row, column or grid has to lay this rectangle out with its siblings.</summary>
    internal bool IsInOrder => !IsPlaced && SceneObject.IsActive;

    /// <summary>Call it when the content may need another size or place. Repeated calls before the next layout cost nothing.</summary>
    internal void MarkStale()
    {
        measuredFor = float.NaN;
        for (Rect? at = this; at is { isStale: false }; at = at.Parent as Rect)
        {
            at.isStale = true;
            at.measuredFor = float.NaN;
        }

        Host.Canvases.IsStale = true;
    }

    /// <summary>The size the rectangle wants if that much width is available.</summary>
    internal Vector2 Measure(float maxWidth)
    {
        // A size that was measured for one width also holds for any width between that and its own, unless the rectangle takes all there is.
        float share = anchorMax.X - anchorMin.X;
        if (maxWidth == measuredFor || (share == 0f && maxWidth <= measuredFor && maxWidth >= measured.X))
            return measured;

        Vector2 content = isFixedX && isFixedY ? extent : MeasureContent(isFixedX ? share * maxWidth + extent.X : maxWidth);
        measuredFor = maxWidth;
        return measured = new Vector2(isFixedX ? extent.X : content.X, isFixedY ? extent.Y : content.Y);
    }

    /// <summary>Lays out a rectangle at the top of its tree.</summary>
    internal void SettleRoot(Vector2 rootSize)
    {
        if (size != rootSize || isStale)
            Settle(rootSize);
    }

    private protected override void BeforeRead()
    {
        if (Host.Canvases.IsStale || !SceneObject.IsActiveInScene)
            SettleAbove();
    }

    private protected override void Moved()
    {
        Vector2 reference = GetReference();
        Vector3 position = LocalPosition;
        SetAnchoredPosition(new Vector2(position.X, position.Y) - reference);
        placedAt = reference + GetAnchoredPosition();
    }

    internal override void ChildrenChanged() => MarkStale();

    private protected override void ParentChanged()
    {
        IsArranged = false;
        MarkStale();
    }

    public override void Enabled()
    {
        if (isStale)
            Host.Canvases.IsStale = true;
    }

    private void MarkParentStale()
    {
        if (Parent is Rect parent)
            parent.MarkStale();
        else
            MarkStale();
    }

    private Vector2 GetParentSize() => Parent is Rect parent ? parent.size : Vector2.Zero;

    /// <summary>The point that the anchored position counts from, relative to the parent's pivot.</summary>
    private Vector2 GetReference() => Parent is Rect parent
        ? (anchorMin + pivot * (anchorMax - anchorMin) - parent.pivot) * parent.size
        : Vector2.Zero;

    private Vector2 GetAnchoredPosition() => basePosition + (pivot - (hold ?? pivot)) * (size - baseSize);

    private void SetAnchoredPosition(Vector2 position)
    {
        basePosition = position;
        baseSize = size;
    }

    /// <summary>Lays out everything that this rectangle's own place depends on, hidden or not.</summary>
    private void SettleAbove()
    {
        if (Parent is not Rect parent)
        {
            if (isStale)
                Settle(size);
            return;
        }

        parent.SettleAbove();
        if (parent.isStale)
            parent.SettleChildren();
        if (!SceneObject.IsActive)
            Settle(FindSize(parent));
    }

    private void Settle(Vector2 newSize)
    {
        bool isResized = size != newSize;
        size = newSize;
        if (Parent is Rect)
            PlaceInParent();
        if (isResized || isStale)
            SettleChildren();
    }

    private void SettleChildren()
    {
        isStale = false;
        Arrangement? arrangement = SceneObject.Get<Arrangement>();
        if (arrangement is { IsEnabled: true })
            arrangement.Arrange(this);

        foreach (Transform child in ChildSpan)
        {
            if (child is Rect { SceneObject.IsActive: true } rect)
                rect.Settle(rect.FindSize(this));
        }
    }

    private Vector2 FindSize(Rect parent)
    {
        if (IsArranged && !IsPlaced)
            return Slot;

        Vector2 stretched = (anchorMax - anchorMin) * parent.size + extent;
        if (isFixedX && isFixedY)
            return stretched;

        Vector2 natural = Measure(parent.size.X - (IsPlaced ? 0f : parent.FindSideRoom()));
        if (!IsPlaced && parent.FindSideRoom() > 0f && SceneObject.Get<Label>() is not null)
            natural.Y = MathF.Min(natural.Y, parent.size.Y * FACE);
        return new Vector2(isFixedX ? stretched.X : natural.X, isFixedY ? stretched.Y : natural.Y);
    }

    private void PlaceInParent()
    {
        Vector2 place = GetReference() + GetAnchoredPosition();
        if (place == placedAt)
            return;

        placedAt = place;
        Place(new Vector3(place, LocalPosition.Z));
    }

    private Vector2 MeasureContent(float maxWidth)
    {
        Arrangement? arrangement = SceneObject.Get<Arrangement>();
        if (arrangement is { IsEnabled: false })
            return size;

        Vector2 content = arrangement?.Measure(this, maxWidth) ?? Vector2.Zero;
        foreach (Component component in SceneObject.ComponentSpan)
        {
            if (component is IContent shown)
                content = Vector2.Max(content, shown.Measure(maxWidth));
        }

        if (arrangement is not null)
            return content;

        var sides = new Vector2(FindSideRoom(), 0f);
        foreach (Transform child in ChildSpan)
        {
            if (child is Rect { IsInOrder: true } rect)
                content = Vector2.Max(content, rect.Measure(maxWidth - sides.X) + sides);
        }

        return content;
    }

    /// <summary>Content of a stretched picture, such as a button's text, keeps clear of the round ends.</summary>
    private float FindSideRoom() =>
        SceneObject.Get<Image>() is { IsBackground: false, Picture.Border: var border } ? border.Sum.X / 2f : 0f;
}
