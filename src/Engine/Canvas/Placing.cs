namespace Kestrane.Engine;

/// <summary>
/// Methods by which a layout places views; each returns the view itself. Without them, a view is as large as its content, and stands in the
/// middle of its parent or where its row, column or grid puts it. A view that is placed by <c>Fill</c>, <c>Dock</c> or <c>At</c> leaves
/// that order.
/// </summary>
public static class Placing
{
    public static T Fill<T>(this T what, Insets inset = default) where T : Component
    {
        what.Rect.Stretch(Vector2.Zero, Vector2.One, new(inset.Left, inset.Bottom), new(inset.Right, inset.Top));
        return what;
    }

    /// <summary>Covers one whole side of the parent, inset from the parent's edges.</summary>
    public static T Dock<T>(this T what, Side side, float thickness, Insets inset = default) where T : Component
    {
        var lower = new Vector2(inset.Left, inset.Bottom);
        var upper = new Vector2(inset.Right, inset.Top);
        (Vector2 from, Vector2 to) = (Vector2.Zero, Vector2.One);
        switch (side)
        {
            case Side.Left:
                (to.X, upper.X) = (0f, -thickness - lower.X);
                break;
            case Side.Top:
                (from.Y, lower.Y) = (1f, -thickness - upper.Y);
                break;
            case Side.Right:
                (from.X, lower.X) = (1f, -thickness - upper.X);
                break;
            case Side.Bottom:
                (to.Y, upper.Y) = (0f, -thickness - lower.Y);
                break;
        }

        what.Rect.Stretch(from, to, lower, upper);
        return what;
    }

    /// <summary>
    /// At a corner, a side or the middle. x and y lead from there into the parent, below zero out of it;
    /// from the middle they lead right and up.
    /// </summary>
    public static T At<T>(this T what, Spot spot, float x = 0f, float y = 0f) where T : Component
    {
        Vector2 fractions = spot.ToFractions();
        what.Rect.Hang(fractions, new Vector2(fractions.X == 1f ? -x : x, fractions.Y == 1f ? -y : y));
        return what;
    }

    /// <summary>A side without a size is as long as the content needs; text wraps at the width that is given.</summary>
    public static T Sized<T>(this T what, float width = 0f, float height = 0f) where T : Component
    {
        what.Rect.SetOwnSize(width, height);
        return what;
    }

    /// <summary>In a row or column: takes the room that the siblings leave, and all of it across. Several growing siblings share the room.</summary>
    public static T Grow<T>(this T what, float share = 1f) where T : Component
    {
        what.Rect.SetGrowth(share);
        return what;
    }

    /// <summary>Starts hidden; its components are created when it is first shown.</summary>
    public static T Hidden<T>(this T what) where T : Component
    {
        what.Hide();
        return what;
    }

    public static T Tagged<T>(this T what, string tag) where T : Component
    {
        what.SceneObject.Tag = tag;
        return what;
    }

    /// <summary>Draws a picture behind the view's content.</summary>
    public static T Background<T>(this T what, string picture) where T : Component
    {
        Image background = what.With<Image>();
        background.IsBackground = true;
        background.Picture = what.Host.Assets.GetPicture(picture);
        return what;
    }
}
