namespace Kestrane.Engine;

/// <summary>A place outside of which nothing is drawn.</summary>
internal struct VisibleMask
{
    /// <summary>The next mask around it, which cuts too; -1 for none. It always stands before this one.</summary>
    public int Outer;

    /// <summary>From the units of the masking rectangle, with y up and its pivot at (0, 0).</summary>
    public Matrix4x4 ToWorld;

    /// <summary>Lower left corner and size of what stays visible; the padding is taken off already.</summary>
    public Vector2 Min;
    public Vector2 Size;

    /// <summary>Where this picture, stretched over the place, is clear, nothing is drawn either. Null for all of it.</summary>
    public Picture? Shape;

    /// <summary>What is left by this mask and the outer ones, in units of the canvas.</summary>
    public Bounds Visible;
}
