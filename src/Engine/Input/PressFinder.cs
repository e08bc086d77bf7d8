namespace Kestrane.Engine;

/// <summary>Finds what a press at a point of the window would meet.</summary>
internal sealed class PressFinder(GameHost host)
{
    private const float FARTHEST = 1000f;

    /// <summary>Brings canvases that are drawn over the world before all of it, and keeps their order.</summary>
    private const float IN_FRONT = 0.0001f;

    public static bool CanTake(Component component) => component switch
    {
        Image image => !image.IgnoresPresses && image.Picture is not null,
        Label label => label.HasLinks,
        ScrollView or Opening or IClickTarget or IPressTarget or IDragTarget => true,
        _ => false,
    };

    /// <summary>The object whose components receive a press on the given one.</summary>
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

    public PressPlace Find(Vector2 windowPoint)
    {
        PressPlace onCanvas = FindOnCanvas(windowPoint, out float way);
        return way > 0f && FindInWorld(windowPoint, way) is { } inWorld ? onCanvas with { Met = inWorld } : onCanvas;
    }

    /// <summary>The uppermost canvas over the window covers all others; of those in the world the nearest one counts.</summary>
    public PressPlace FindOnCanvas(Vector2 windowPoint, out float way)
    {
        SceneObject? nearest = null;
        ScrollView? over = null;
        way = float.PositiveInfinity;
        ReadOnlySpan<VisibleCanvas> canvases = host.Canvases.Gather(forPresses: true);
        bool isOpen = false;
        for (int i = canvases.Length - 1; i >= 0 && way > 0f; i--)
        {
            if (isOpen && !canvases[i].IsInWorld)
                continue;
            if (host.Canvases.FindSight(canvases[i].Root, windowPoint) is not Sight sight
                || canvases[i].Find(sight, ref over, out float ownWay) is not SceneObject found)
                continue;

            if (canvases[i].IsInFront)
                ownWay *= IN_FRONT;
            if (found.Get<Opening>() is not null)
                isOpen = true;
            else if (!canvases[i].IsInWorld)
                (nearest, way) = (found, 0f);
            else if (ownWay < way)
                (nearest, way) = (found, ownWay);
        }

        return new PressPlace(nearest, over);
    }

    /// <summary>
    /// See <see cref="Input.FindUppermost"/>. What has an order of its own, such as a bubble, doesn't count: it also lies over what covers its view.
    /// </summary>
    public Component? FindUppermost(IReadOnlyCollection<Component> views)
    {
        ReadOnlySpan<VisibleCanvas> canvases = host.Canvases.Gather(forPresses: true);
        for (int i = canvases.Length - 1; i >= 0; i--)
        {
            ReadOnlySpan<VisibleElement> elements = canvases[i].Elements;
            for (int j = elements.Length - 1; j >= 0; j--)
            {
                for (Transform? at = elements[j].Order == 0 ? elements[j].Component.Transform : null; at is not null; at = at.Parent)
                {
                    if (views.FirstOrDefault(view => view.Transform == at) is { } found)
                        return found;
                }
            }
        }

        return null;
    }

    private SceneObject? FindInWorld(Vector2 windowPoint, float maxWay)
    {
        if (host.Canvases.FindCamera() is not Camera camera)
            return null;

        (Vector3 origin, Vector3 direction) = camera.RayThrough(windowPoint);
        return host.Physics.Cast(origin, direction, MathF.Min(maxWay, FARTHEST))?.Collider.SceneObject;
    }
}
