namespace Kestrane.Ombrix;

/// <summary>
/// Beside the mask of a view with an order of its own: what lies over the rest of its page escapes the masks above, but
/// scrolled out of their sight it still shouldn't be seen.
/// </summary>
public sealed class NestedCanvasViewportMask : Component
{
    /// <summary>Nobody sees a smaller change.</summary>
    private const float PADDING_EPSILON = 0.5f;

    /// <summary>Unless set, the nearest mask above cuts.</summary>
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

    /// <summary>The lower left corner and the upper right one, in the rectangle's own units.</summary>
    private static (Vector3 Lower, Vector3 Upper) FindEnds(Rect rect)
    {
        IReadOnlyList<Vector3> corners = rect.Corners;
        return (rect.ToLocal(corners[0]), rect.ToLocal(corners[2]));
    }
}
