namespace Kestrane.Engine;

/// <summary>A window onto a larger content, moved by dragging and by the wheel. Switched off, it stands still.</summary>
public sealed class ScrollView : Component
{
    private const float WHEEL_STEP = 160f;

    /// <summary>What is left of the speed after a second of gliding.</summary>
    private const float GLIDE = 0.12f;
    private const float SLOWEST = 20f;
    private const float SPRING = 12f;

    /// <summary>How the content follows a finger that draws it beyond its end.</summary>
    private const float STRETCH = 0.55f;

    /// <summary>How fast the measured speed follows the finger: one slow frame before the release doesn't count.</summary>
    private const float SPEED_SHARE = 12f;

    private bool isDragged, isGliding;
    private Vector2 dragStart, contentStart;
    private Vector2 speed;

    /// <summary>Where the content was when it was last looked at, and where this view itself has put it.</summary>
    private Vector2 seenAt, ownPlace;
    private Vector2 lastSize;
    private Tween? scrolling;

    /// <summary>What is scrolled. Put a row or a column into it. Setting its position ends a swipe that still glides.</summary>
    public Rect Content { get; private set; } = null!;
    public bool IsHorizontal { get; set; }
    public bool IsVertical { get; set; }

    /// <summary>Springs back at the ends of the content. Off: it can be moved without limit.</summary>
    public bool IsBounded { get; set; } = true;

    /// <summary>From (0, 0), the left and lower end of the content, to (1, 1).</summary>
    public Vector2 Position
    {
        get
        {
            Vector2 hidden = Hidden;
            Vector2 place = Content.AnchoredPosition;
            return new Vector2(
                hidden.X > 0f ? -place.X / hidden.X : 0f,
                hidden.Y > 0f ? 1f - place.Y / hidden.Y : 1f);
        }
        set => Content.AnchoredPosition = new Vector2(-value.X, 1f - value.Y) * Hidden;
    }

    /// <summary>
    /// Raised with <see cref="Position"/> once in every frame in which the content has moved, by whomever. A listener may
    /// move it again.
    /// </summary>
    public SceneEvent<Vector2> OnScroll { get; } = new();

    /// <summary>Decides where the content comes to rest, if there is one.</summary>
    internal Pager? Pager { get; set; }

    /// <summary>The part of the content that doesn't fit in.</summary>
    private Vector2 Hidden => Vector2.Max(Content.Size - Rect.Size, Vector2.Zero);

    /// <summary>
    /// Brings something that lies in the content to the middle, as far as the ends allow. It goes on until the player takes
    /// hold of the view, or until the next one.
    /// </summary>
    public Tween ScrollTo(Component item, float seconds = 0f, Curve? curve = null)
    {
        Rect rect = item.Rect;
        Vector2 toMiddle = (new Vector2(0.5f) - rect.Pivot) * rect.Size;
        Vector3 middle = Content.ToLocal(rect.ToWorld(new Vector3(toMiddle, 0f)));
        return SlideTo(new Vector2(Rect.Size.X / 2f - middle.X, -Rect.Size.Y / 2f - middle.Y), seconds, curve);
    }

    public override void Disabled()
    {
        (isDragged, isGliding) = (false, false);
        scrolling?.Stop();
    }

    /// <summary>The nearest scroll view around the object that can scroll in the movement's direction.</summary>
    internal static ScrollView? FindAbove(SceneObject hit, Vector2 movement)
    {
        bool isSideways = MathF.Abs(movement.X) > MathF.Abs(movement.Y);
        for (Transform? at = hit.Transform; at is not null; at = at.Parent)
        {
            if (at.SceneObject.Get<ScrollView>() is { IsEnabled: true } view
                && (isSideways ? view.IsHorizontal : view.IsVertical))
                return view;
        }

        return null;
    }

    internal void SetContent(Rect content, bool isHorizontal)
    {
        Content = content;
        (IsHorizontal, IsVertical) = (isHorizontal, !isHorizontal);
        content.BeContent(isHorizontal, !isHorizontal);
    }

    internal Tween SlideTo(Vector2 place, float seconds, Curve? curve) =>
        scrolling = Content.SlideTo(Limit(place), seconds, curve);

    internal void BeginDrag(Vector2 windowPoint)
    {
        scrolling?.Stop();
        (isDragged, isGliding) = (true, false);
        speed = Vector2.Zero;
        dragStart = Rect.FindPoint(windowPoint) ?? Vector2.Zero;
        contentStart = Content.AnchoredPosition;
    }

    internal void DragTo(Vector2 windowPoint)
    {
        if (!isDragged || Rect.FindPoint(windowPoint) is not Vector2 point)
            return;

        Vector2 goal = contentStart + OnAxes(point - dragStart);
        if (IsBounded)
        {
            // The further it is drawn beyond an end, the harder it goes.
            Vector2 inside = Limit(goal);
            goal = inside + Yield(goal - inside, Vector2.Max(Rect.Size, Vector2.One));
        }

        Place(goal);
    }

    internal void EndDrag()
    {
        isGliding = isDragged;
        isDragged = false;
        if (isGliding)
            Pager?.ChooseNearest(speed.X);
    }

    internal void TurnWheel(Vector2 notches)
    {
        if (Pager is not null)
        {
            Pager.Turn(MathF.Sign(notches.X));
            return;
        }

        scrolling?.Stop();
        Vector2 goal = Content.AnchoredPosition - OnAxes(notches) * WHEEL_STEP;
        Place(IsBounded ? Limit(goal) : goal);
        isGliding = false;
    }

    /// <summary>Once a frame, after everything else that may have moved the content.</summary>
    internal void Glide()
    {
        Vector2 place = Content.AnchoredPosition;
        isGliding &= place == ownPlace;

        float seconds = Host.Clock.RealDelta;
        if (isDragged)
            speed = Vector2.Lerp(speed, (place - seenAt) / MathF.Max(seconds, 0.001f), MathF.Min(1f, SPEED_SHARE * seconds));
        else if (Pager is not null)
            place = lastSize == Rect.Size ? Approach(place, Pager.Place, seconds) : Pager.Place;
        else
            place = Move(place, seconds);

        lastSize = Rect.Size;
        Place(place);
        if (place == seenAt)
            return;

        OnScroll.Raise(Position);
        seenAt = ownPlace = Content.AnchoredPosition;
    }

    private Vector2 Move(Vector2 place, float seconds)
    {
        if (isGliding)
        {
            // It slows down within the frame too: a long one must not carry it to the end of the content.
            float left = MathF.Pow(GLIDE, seconds);
            place += speed * ((left - 1f) / MathF.Log(GLIDE));
            speed *= left;
            isGliding = speed.LengthSquared() > SLOWEST * SLOWEST;
        }

        Vector2 inside = IsBounded ? Limit(place) : place;
        if (inside == place)
            return place;

        speed *= 0.8f;
        return Approach(place, inside, seconds);
    }

    private static Vector2 Approach(Vector2 place, Vector2 goal, float seconds)
    {
        Vector2 next = Vector2.Lerp(goal, place, MathF.Exp(-SPRING * seconds));
        return Vector2.DistanceSquared(next, goal) > 0.25f ? next : goal;
    }

    private void Place(Vector2 place)
    {
        ownPlace = place;
        if (place != Content.AnchoredPosition)
            Content.AnchoredPosition = place;
    }

    private Vector2 Limit(Vector2 place)
    {
        Vector2 hidden = Hidden;
        return new Vector2(Math.Clamp(place.X, -hidden.X, 0f), Math.Clamp(place.Y, 0f, hidden.Y));
    }

    private Vector2 OnAxes(Vector2 way) => new(IsHorizontal ? way.X : 0f, IsVertical ? way.Y : 0f);

    private static Vector2 Yield(Vector2 beyond, Vector2 size) =>
        beyond * STRETCH / (Vector2.Abs(beyond) * STRETCH / size + Vector2.One);
}
