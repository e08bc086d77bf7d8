namespace Kestrane.Engine;

/// <summary>Something to draw: an <see cref="Image"/>, a <see cref="Label"/> or <see cref="Particles"/>.</summary>
internal struct VisibleElement
{
    public Component Component;

    /// <summary>From the rectangle's own units, with y up and the pivot at (0, 0).</summary>
    public Matrix4x4 ToWorld;

    /// <summary>The rectangle's lower left corner in its own units; the upper right one is Min + Size.</summary>
    public Vector2 Min;
    public Vector2 Size;

    /// <summary>The alphas of all canvas groups above the element, multiplied with each other. Never 0.</summary>
    public float Alpha;

    /// <summary>It lies on a picture that is still being painted, and would hang in the air for a moment.</summary>
    public bool IsEarly;

    /// <summary>The innermost mask that cuts the element; -1 for none.</summary>
    public int Mask;

    /// <summary>
    /// The nearest <see cref="Rect.Order"/> at or above the element, and the element's place in the tree. Elements are sorted by both.
    /// </summary>
    public int Order;
    public int Number;
}
