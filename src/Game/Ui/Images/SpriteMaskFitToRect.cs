namespace Kestrane.Ombrix;

/// <summary>Keeps a mask of the size 1 x 1 exactly over a rectangle, whatever its size.</summary>
public sealed class SpriteMaskFitToRect : Component
{
    private const float SMALLEST_CHANGE = 1e-10f;

    /// <summary>If it isn't set, the nearest rectangle above.</summary>
    [SceneData] internal Rect? targetRect;

    private Vector2 lastSize = new(-1f, -1f);

    public override void Created()
    {
        base.Created();
        targetRect ??= Transform.Parent?.SceneObject.GetAbove<Rect>();
        if (targetRect != null && !IsBelow(targetRect))
            Host.Note(
                $"{SceneObject.Name}: must be a descendant of '{targetRect.SceneObject.Name}', otherwise the mask will not follow it when it moves.");
    }

    public override void Enabled()
    {
        base.Enabled();
        if (targetRect.Exists())
            Fit(targetRect);
        else
            Host.Report($"{SceneObject.Name}: Target Rect is not assigned, the mask will not follow its rect.");
    }

    public override void LateUpdate(float deltaTime)
    {
        base.LateUpdate(deltaTime);
        if (targetRect.Exists() && (targetRect.Size - lastSize).LengthSquared() >= SMALLEST_CHANGE)
            Fit(targetRect);
    }

    private bool IsBelow(Transform target)
    {
        for (Transform? above = Transform.Parent; above != null; above = above.Parent)
        {
            if (above == target)
                return true;
        }

        return false;
    }

    private void Fit(Rect target)
    {
        Vector3 scale = Transform.Parent?.WorldScale ?? Vector3.One;
        if (scale.X == 0f || scale.Y == 0f)
            return;

        IReadOnlyList<Vector3> corners = target.Corners;
        Transform.Position = (corners[0] + corners[2]) / 2f;
        Transform.LocalScale = new Vector3(
            Vector3.Distance(corners[0], corners[3]) / scale.X, Vector3.Distance(corners[0], corners[1]) / scale.Y, 1f);
        lastSize = target.Size;
    }
}
