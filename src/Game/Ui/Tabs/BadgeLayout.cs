namespace Kestrane.Ombrix;

internal sealed class BadgeLayout(string text = "") : CanvasLayout<Badge>
{
    private const float SIZE = 64f;

    protected override void Build(Rect root, Badge badge)
    {
        root.Sized(SIZE, SIZE);
        badge.bubble = root.Image("badge").PopsIn().Fill().Rect;
        badge.text = badge.bubble.Text(text, Look.Count).Fill(new(10f, 0f, 10f, 6f));
    }
}
