namespace Kestrane.Ombrix;

/// <summary>
/// Clips a view that has its own drawing order, and therefore escapes the masks above it. Copies the visible area of the nearest mask
/// above.
/// </summary>
public sealed class NestedCanvasViewportMask : Component
{
    /// <summary>Smaller changes aren't visible.</summary>
    private const float PADDING_EPSILON = 0.5f;

    /// <summary>The area to clip to. Without it, the nearest mask above is used.</summary>
    [SceneData] internal Rect? _clipSource;

    private Mask ownMask = null!;
    private Mask? viewportMask;

    public override void Created()
    {
        base.Created();
        ownMask = SceneObject.Get<Mask>()!;
    }

    public override void LateUpdate(float deltaTime)
    {
        if (_clipSource.Exists())
        {
            ApplyPadding(_clipSource, default);
            return;
        }

        if (!viewportMask.Exists())
            viewportMask = Transform.Parent?.SceneObject.GetAbove<Mask>();
        if (viewportMask.Exists())
            ApplyPadding(viewportMask.Rect, viewportMask.Padding);
    }

    private void ApplyPadding(Rect source, Insets sourcePadding)
    {
        (Vector3 lower, Vector3 upper) = FindEnds(source);
        (Vector3 ownLower, Vector3 ownUpper) = FindEnds(Rect);
        lower = Rect.ToLocal(source.ToWorld(lower + new Vector3(sourcePadding.Left, sourcePadding.Bottom, 0f)));
        upper = Rect.ToLocal(source.ToWorld(upper - new Vector3(sourcePadding.Right, sourcePadding.Top, 0f)));

        Insets before = ownMask.Padding;
        var padding = new Vector4(lower.X - ownLower.X, lower.Y - ownLower.Y, ownUpper.X - upper.X, ownUpper.Y - upper.Y);
        if (Vector4.Distance(padding, new Vector4(before.Left, before.Bottom, before.Right, before.Top)) > PADDING_EPSILON)
            ownMask.Padding = new Insets(padding.X, padding.W, padding.Z, padding.Y);
    }

    /// <summary>The lower left and upper right corners in local units.</summary>
    private static (Vector3 Lower, Vector3 Upper) FindEnds(Rect rect)
    {
        IReadOnlyList<Vector3> corners = rect.Corners;
        return (rect.ToLocal(corners[0]), rect.ToLocal(corners[2]));
    }
}
