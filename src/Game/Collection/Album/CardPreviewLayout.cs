namespace Kestrane.Ombrix;

/// <summary>A small card without text. A press on it shows the text.</summary>
internal sealed class CardPreviewLayout(float size) : CanvasLayout<CardPreview>
{
    private const float SHAPE = CardLayout.WIDTH / CardLayout.HEIGHT;

    /// <summary>The height of a card on which the badge has its full size, and the least one. On smaller cards it would hide the picture.</summary>
    private const float BADGED = 280f, LEAST_BADGED = 130f;
    private const float SMALLEST_BADGE = 0.7f;

    protected override void Build(Rect root, CardPreview preview)
    {
        root.Sized(size * SHAPE, size).PopsIn();
        preview.frame = root.Image("cardBack").Fill();
        preview.picture = preview.frame.Image("unknown").Sized(size * 0.54f, size * 0.54f).At(Spot.Middle, y: size * 0.1f);
        preview.picture.KeepsAspect = true;
        if (size >= LEAST_BADGED)
        {
            float badge = MathF.Max(size / BADGED, SMALLEST_BADGE);
            Image isNew = root.Image("badge").Sized(124f * badge, 70f * badge).At(Spot.TopLeft, -46f * badge, -36f * badge).Hidden();
            isNew.Text(FramedCard.NEW, Look.Count with { Size = 40f * badge });
            preview.newBadge = isNew;
        }

        preview.button = root.With<Button>();
        preview.button.OnClick.Add(root.Sound("tap").Play);
    }
}
