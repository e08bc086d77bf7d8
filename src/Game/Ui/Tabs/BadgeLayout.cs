namespace Kestrane.Ombrix;

internal sealed class BadgeLayout(string text = "") : CanvasLayout<Badge>
{
    private const float SIZE = 64f;

    protected override void Build(Rect root, Badge badge)
    {
        root.Sized(SIZE, SIZE);
        badge.bubble = root.Image("badge").PopsIn().Fill().Rect;
        badge.text = badge.bubble.Text(text, Look.Count).Fill(new(4f, 0f, 4f, 6f));
        (badge.text.IsOneLine, badge.isRound) = (true, true);
    }
}
