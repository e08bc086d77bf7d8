namespace Kestrane.Engine;

/// <summary>Brings each press to what lies under the pointer, and sees to it that it ends.</summary>
internal sealed class Presses(GameHost host)
{
    /// <summary>In units of the design: a finger never holds quite still.</summary>
    private const float SCROLL_START = 16f;
    private const float FARTHEST = 1000f;

    private SceneObject? hit;
    private SceneObject? pressed;
    private IDragTarget? dragged;
    private ScrollView? scrolled;
    private Vector2 start;
    private Vector2 last;
    private bool isDragging;
    private bool isClick;

    public static bool CanTake(Component component) => component switch
    {
        Image image => !image.IgnoresPresses && image.Picture is not null,
        Label label => label.HasLinks,
        ScrollView or IClickTarget or IPressTarget or IDragTarget => true,
        _ => false,
    };

    /// <summary>What a press there would meet first.</summary>
    public SceneObject? Find(Vector2 windowPoint)
    {
        SceneObject? onCanvas = FindOnCanvas(windowPoint, out float way);
        return way > 0f ? FindInWorld(windowPoint, way) ?? onCanvas : onCanvas;
    }

    /// <summary>The object whose components get a press on that one.</summary>
    public static SceneObject? FindTaker(SceneObject? at)
    {
        for (Transform? above = at?.Transform; above is not null; above = above.Parent)
        {
            foreach (Component component in above.SceneObject.ComponentSpan)
            {
                if (component is IPressTarget or IClickTarget and not Label { HasLinks: false })
                    return above.SceneObject;
            }
        }

        return null;
    }

    public void Begin(Vector2 point)
    {
        End(point, isClick: false);
        (start, last) = (point, point);
        hit = Find(point);
        pressed = FindTaker(hit);
        if (pressed?.Get<InputField>() is null)
            host.Input.Focused = null;

        if (hit is null || !Canvases.IsInteractable(hit.Transform))
        {
            hit = pressed = null;
            return;
        }

        dragged = hit.GetAbove<IDragTarget>();
        isClick = true;
        if (pressed is not null)
            Tell(pressed, "A press on", target => target.Press(point));
    }

    /// <summary>Once a frame while the pointer is down, and harmless when it isn't.</summary>
    public void Move(Vector2 point)
    {
        if (hit is null)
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
                Drag(dragged, hit, movement);
        }
        else if (scrolled is not null)
            scrolled.DragTo(point);
        else if (isFar && ScrollView.FindAbove(hit, point - start) is ScrollView view)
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
        SceneObject? from = hit;
        (hit, dragged, scrolled, isDragging) = (null, null, null, false);

        view?.EndDrag();
        if (target is not null)
            Call("The end of a drag of", from!, target.Drop);

        EndPress(point, isClick && this.isClick);
    }

    /// <summary>A press whose object was hidden or destroyed ends there and then.</summary>
    public void EndLost()
    {
        if (IsLost(pressed))
            EndPress(last, isClick: false);
        if (IsLost(hit))
            End(last, isClick: false);
    }

    public void Scroll(Vector2 point, Vector2 notches)
    {
        if (Find(point) is SceneObject found && Canvases.IsInteractable(found.Transform))
            ScrollView.FindAbove(found, notches)?.TurnWheel(notches);
    }

    /// <summary>The uppermost canvas over the window covers all others; of those in the world the nearest one counts.</summary>
    public SceneObject? FindOnCanvas(Vector2 windowPoint, out float way)
    {
        SceneObject? nearest = null;
        way = float.PositiveInfinity;
        ReadOnlySpan<VisibleCanvas> canvases = host.Canvases.Gather(forPresses: true);
        for (int i = canvases.Length - 1; i >= 0; i--)
        {
            if (host.Canvases.FindSight(canvases[i].Root, windowPoint) is not Sight sight
                || canvases[i].Find(sight, out float ownWay) is not SceneObject found)
                continue;

            if (!canvases[i].IsInWorld)
            {
                way = 0f;
                return found;
            }

            if (ownWay < way)
                (nearest, way) = (found, ownWay);
        }

        return nearest;
    }

    private SceneObject? FindInWorld(Vector2 windowPoint, float maxWay)
    {
        if (host.Canvases.FindCamera() is not Camera camera)
            return null;

        (Vector3 origin, Vector3 direction) = camera.RayThrough(windowPoint);
        return host.Physics.Cast(origin, direction, MathF.Min(maxWay, FARTHEST))?.Collider.SceneObject;
    }

    private static bool IsLost(SceneObject? target) => target is { IsActiveInScene: false };

    private void EndPress(Vector2 point, bool isClick)
    {
        SceneObject? target = pressed;
        pressed = null;
        this.isClick = false;
        if (target is null)
            return;

        bool isOnTarget = isClick && FindTaker(Find(point)) == target;
        Tell(target, "The end of a press on", pressTarget => pressTarget.Release(point));
        if (isOnTarget && target.IsActiveInScene && target.Get<IClickTarget>() is { } clicked)
            Call("A click on", target, () => clicked.Click(point));
    }

    // Apart, because it allocates.
    private void Drag(IDragTarget target, SceneObject from, Vector2 movement) =>
        Call("A drag of", from, () => target.Drag(movement));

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
