namespace Kestrane.Ombrix;

/// <summary>
/// The place of a row. Makes the row a little smaller if all of it then has room. In wide windows it would otherwise be cut off in the
/// middle of the sea, and not at the window's edge.
/// </summary>
internal sealed class WholeRow : Component
{
    private const float SMALLEST = 0.8f;

    [SceneData] internal ScrollView view = null!;

    private Vector2 known;

    public override void LateUpdate(float deltaTime)
    {
        Vector2 widths = new(Rect.Size.X, view.Content.Size.X);
        if (widths == known)
            return;

        known = widths;
        float scale = widths.X / widths.Y is >= SMALLEST and < 1f and float fitting ? fitting : 1f, margin = (widths.X - widths.X / scale) / 2f;
        view.SetScale(scale);
        view.Fill(new(Left: margin, Right: margin));
    }
}
