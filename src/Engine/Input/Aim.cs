namespace Kestrane.Engine;

/// <summary>Finds the point of the window at which a press hits a component.</summary>
internal static class Aim
{
    /// <summary>The middle of the target. Throws with the reason when a press there would hit something else.</summary>
    public static Vector2 At(Component target) =>
        FindObstacle(target, out Vector2 point) is { } reason ? throw new InvalidOperationException(reason) : point;

    /// <summary>Why a press on the middle of the target would hit something else; null when it wouldn't.</summary>
    public static string? FindObstacle(Component target, out Vector2 point)
    {
        point = default;
        string name = Describe(target.SceneObject);
        if (!target.SceneObject.IsActiveInScene)
            return $"{name} is hidden.";

        point = FindMiddle(target.Transform);
        Vector2 window = target.Host.App.WindowSize;
        if (point.X < 0f || point.Y < 0f || point.X > window.X || point.Y > window.Y)
            return $"{name} lies outside the window, at {point}.";

        PressPlace found = target.Host.Input.Finder.Find(point);
        if (found.Over is not null && IsPartOf(found.Over.SceneObject, target.SceneObject))
            return null;
        if (found.Met is null)
            return $"{name} takes no presses, or a mask hides it.";
        if (!IsPartOf(found.Met, target.SceneObject)
            && (PressFinder.FindTaker(found.Met) is not { } taker || taker != PressFinder.FindTaker(target.SceneObject)))
            return $"{Describe(found.Met)} is in the way of {name}.";

        return null;
    }

    private static Vector2 FindMiddle(Transform target)
    {
        if (target is not Rect rect)
            return target.WindowPoint;

        Vector3 middle = rect.ToWorld(new Vector3(rect.Size * (new Vector2(0.5f) - rect.Pivot), 0f));
        return rect.Host.Canvases.ToWindow(rect, middle);
    }

    private static bool IsPartOf(SceneObject part, SceneObject whole)
    {
        for (Transform? at = part.Transform; at is not null; at = at.Parent)
        {
            if (at.SceneObject == whole)
                return true;
        }

        return false;
    }

    private static string Describe(SceneObject target) => target.Transform.Parent is Transform parent
        ? $"{Describe(parent.SceneObject)}/{target.Name}"
        : target.Name;
}
