namespace Kestrane.Engine;

/// <summary>Sends each press to what lies under the pointer, and makes sure that it also gets the release.</summary>
internal sealed class Presses(GameHost host, PressFinder finder)
{
    /// <summary>In units of the design: a finger never holds quite still.</summary>
    private const float SCROLL_START = 16f;

    /// <summary>In seconds, from one press to the next: what most systems take for a double click.</summary>
    private const double DOUBLE_CLICK = 0.5d;

    /// <summary>
    /// In seconds. Swipes over a touchpad turn the wheel in almost every frame, so a longer pause lies between two of them, as between the notches
    /// of a wheel that is turned page by page.
    /// </summary>
    private const double SWIPE_PAUSE = 0.2d;

    /// <summary>
    /// In notches of the wheel. Touchpads turn it by fractions, of which the first ones don't tell yet where a swipe leads. The smallest that a wheel
    /// turns is a quarter, on macOS.
    /// </summary>
    private const float SWIPE_START = 0.25f;

    /// <summary>What was under the pointer when the current press began.</summary>
    private PressPlace place;
    private SceneObject? pressed;

    /// <summary>The button under the current press if its group is locked. It is told at the end, as a swipe isn't meant for it.</summary>
    private Button? locked;
    private IDragTarget? dragged;
    private ScrollView? scrolled;
    private Vector2 start;
    private Vector2 last;
    private bool isDragging;
    private bool isClick;
    private double lastWheel = double.MinValue;

    /// <summary>The last press that something took: the view in which it met that, its place and time, and the window's size.</summary>
    private (Component? View, Vector2 Point, double Time, Vector2 Window) lastPress = (null, default, double.MinValue, default);

    /// <summary>The wheel's way since it last rested, back and forth added up.</summary>
    private Vector2 swipe;

    /// <summary>Whether the current press, or else the last one, is the second of a double click.</summary>
    public bool IsSecondClick { get; private set; }

    /// <summary>Whether the current press, or else the last one, is where the one before it was, however long ago.</summary>
    public bool IsInSamePlace { get; private set; }

    public void Begin(Vector2 point)
    {
        End(point, isClick: false);
        IsInSamePlace = IsNear(point, start);
        (start, last) = (point, point);
        IsSecondClick = IsDoubleClick(point);
        PressPlace found = finder.Find(point);
        var view = found.Met?.GetAbove<ICover>() as Component;

        // Players who double-click everything mean neither what lies behind a cross, nor what the first click has opened, nor the way back of a
        // switch, nor what a new size of the window has moved there. They can still drag that, and type into what was opened.
        SceneObject? taker = PressFinder.FindTaker(found.Met);
        if (taker is not null && IsSecondClick && (view != lastPress.View || HasNewWindow || taker.Get<Button>() is { IsSwitch: true }))
            taker = null;
        else if (taker?.Get<KeyTarget>() is null)
            host.Input.Focused = null;

        place = found;
        if (found.Met is null)
            return;

        if (!Canvases.IsInteractable(found.Met.Transform))
        {
            locked = taker?.Get<Button>();
            return;
        }

        dragged = found.Met.GetAbove<IDragTarget>();
        pressed = taker;
        isClick = true;
        if (taker is null)
            return;

        // A switch that refuses a press stays as it is, so the next one isn't its way back.
        if (taker.Get<Button>() is not { IsSwitch: true, IsInteractable: false })
            lastPress = (view, point, host.Clock.RealTime, host.App.WindowSize);
        Tell(taker, "A press on", target => target.Press(point));
    }

    /// <summary>Once a frame while the pointer is down, and harmless when it isn't.</summary>
    public void Move(Vector2 point)
    {
        if (!place.IsSomewhere)
            return;

        Vector2 movement = (point - last) / host.Canvases.PixelsPerUnit;
        last = point;
        float slack = SCROLL_START * host.Canvases.PixelsPerUnit / Vector2.Distance(point, start);
        bool isFar = slack < 1f;
        if (dragged is not null)
        {
            isClick &= !isFar;
            isDragging |= movement != Vector2.Zero;
            if (isDragging)
                Drag(dragged, movement);
        }
        else if (scrolled is not null)
            scrolled.DragTo(point);
        else if (isFar && FindView(place, point - start) is ScrollView view)
        {
            scrolled = view;
            EndPress(point, isClick: false);
            view.BeginDrag(Vector2.Lerp(start, point, slack));
            view.DragTo(point);
        }
    }

    public void End(Vector2 point, bool isClick)
    {
        Move(point);
        ScrollView? view = scrolled;
        IDragTarget? target = isDragging ? dragged : null;
        Button? refusing = isClick && IsNear(point, start) ? locked : null;
        (place, dragged, scrolled, isDragging, locked) = (default, null, null, false, null);

        if (view is not null)
            Call("The end of a swipe over", view.SceneObject, view.EndDrag);
        if (target is not null)
            Call("The end of a drag of", ((Component)target).SceneObject, target.Drop);
        if (refusing is not null)
            Call("A press on the locked", refusing.SceneObject, refusing.RefusePress);

        EndPress(point, isClick && this.isClick);
    }

    /// <summary>A press whose object was hidden or destroyed ends there and then.</summary>
    public void EndLost()
    {
        if (IsLost(pressed))
            EndPress(last, isClick: false);

        // A picture of a button, or of a row in a list, may go from under the pointer while the one that has the press stays.
        if (IsLost(scrolled?.SceneObject ?? (dragged as Component)?.SceneObject ?? pressed ?? place.Met))
            End(last, isClick: false);
    }

    public void Scroll(Vector2 point, Vector2 notches)
    {
        // A slow frame is no pause.
        if (host.Clock.RealTime - host.Clock.RealDelta - lastWheel > SWIPE_PAUSE)
            swipe = Vector2.Zero;
        lastWheel = host.Clock.RealTime;

        // A swipe turns one page, however long it is, and none while it scrolls a list.
        bool wasShort = IsShort(swipe);
        swipe += Vector2.Abs(notches);
        bool isNew = wasShort && !IsShort(swipe);

        PressPlace found = finder.Find(point);
        if (found.Met?.GetAbove<IWheelTarget>() is { } target)
            Call("The wheel over", found.Met, () => target.TurnWheel(point, notches));
        else if (FindView(found, isNew ? swipe : notches) is { } view && (isNew || view.Pager is null))
            view.TurnWheel(notches);
    }

    /// <summary>The view that a movement scrolls: one that lies over everything else there comes first.</summary>
    private static ScrollView? FindView(PressPlace place, Vector2 movement)
    {
        foreach (SceneObject? from in (ReadOnlySpan<SceneObject?>)[place.Over?.SceneObject, place.Met])
        {
            if (from is not null && Canvases.IsInteractable(from.Transform) && ScrollView.FindAbove(from, movement) is { } view)
                return view;
        }

        return null;
    }

    /// <summary>Places in a window of another size can't be compared.</summary>
    private bool HasNewWindow => lastPress.Window != host.App.WindowSize;

    /// <summary>A slow frame is no pause, such as the one in which the window changes or a view opens.</summary>
    private bool IsDoubleClick(Vector2 point) => host.Clock.RealTime - host.Clock.RealDelta - lastPress.Time <= DOUBLE_CLICK
        && (HasNewWindow || IsNear(point, lastPress.Point));

    private bool IsNear(Vector2 point, Vector2 other) => Vector2.Distance(point, other) < SCROLL_START * host.Canvases.PixelsPerUnit;

    private static bool IsShort(Vector2 way) => MathF.Max(way.X, way.Y) < SWIPE_START;

    private static bool IsLost(SceneObject? target) => target is { IsActiveInScene: false };

    private void EndPress(Vector2 point, bool isClick)
    {
        SceneObject? target = pressed;
        pressed = null;
        this.isClick = false;
        if (target is null)
            return;

        bool isOnTarget = isClick && PressFinder.FindTaker(finder.Find(point).Met) == target;
        Tell(target, "The end of a press on", pressTarget => pressTarget.Release(point));
        if (isOnTarget && target.IsActiveInScene && target.Get<IClickTarget>() is { } clicked)
            Call("A click on", target, () => clicked.Click(point));
    }

    // Apart, because it allocates.
    private void Drag(IDragTarget target, Vector2 movement) =>
        Call("A drag of", ((Component)target).SceneObject, () => target.Drag(movement));

    private void Tell(SceneObject target, string doing, Action<IPressTarget> call)
    {
        foreach (Component component in target.ComponentSpan.ToArray())
        {
            if (component is IPressTarget pressTarget)
                Call(doing, target, () => call(pressTarget));
        }
    }

    private void Call(string doing, SceneObject target, Action call)
    {
        try
        {
            call();
        }
        catch (Exception error)
        {
            host.Report($"{doing} {target.Name} failed", error);
        }
    }
}
