namespace Kestrane.Engine;

/// <summary>A place outside of which nothing is drawn.</summary>
internal struct VisibleMask
{
    /// <summary>The next mask around this one, which cuts too; -1 for none. It always comes earlier in the list.</summary>
    public int Outer;

    /// <summary>From the units of the masking rectangle, with y up and its pivot at (0, 0).</summary>
    public Matrix4x4 ToWorld;

    /// <summary>Lower left corner and size of what stays visible; the padding is taken off already.</summary>
    public Vector2 Min;
    public Vector2 Size;

    /// <summary>Nothing is drawn where this picture, stretched over the mask, is transparent. Null for a mask without a picture.</summary>
    public Picture? Shape;

    /// <summary>The area that this mask and the outer ones leave visible, in units of the canvas.</summary>
    public Bounds Visible;
}
