namespace Kestrane.Engine;

/// <summary>
/// The words with which a layout puts things in their place; each returns the thing itself.
/// Without any, a thing is as large as what it shows or holds, and stands in the middle of its parent or where its row,
/// column or grid puts it. One that is placed by <c>Fill</c>, <c>Dock</c> or <c>At</c> leaves that order.
/// </summary>
public static class Placing
{
    public static T Fill<T>(this T what, Insets inset = default) where T : Component => throw null!;

    /// <summary>Along one whole side of the parent.</summary>
    public static T Dock<T>(this T what, Side side, float thickness, Insets inset = default) where T : Component => throw null!;

    /// <summary>
    /// At a corner, a side or the middle. x and y lead from there into the parent, below zero out of it;
    /// from the middle they lead right and up.
    /// </summary>
    public static T At<T>(this T what, Spot spot, float x = 0f, float y = 0f) where T : Component => throw null!;

    /// <summary>A side without a size is as long as the content needs; text wraps at the width that is given.</summary>
    public static T Sized<T>(this T what, float width = 0f, float height = 0f) where T : Component => throw null!;

    /// <summary>In a row or column: takes the room that the others leave, and all of it across. Several share it.</summary>
    public static T Grow<T>(this T what, float share = 1f) where T : Component => throw null!;

    /// <summary>Starts hidden; its components are created when it is first shown.</summary>
    public static T Hidden<T>(this T what) where T : Component => throw null!;
    public static T Tagged<T>(this T what, string tag) where T : Component => throw null!;

    /// <summary>Draws a picture behind everything that it holds.</summary>
    public static T Background<T>(this T what, string picture) where T : Component => throw null!;
}
