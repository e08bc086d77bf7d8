namespace Kestrane.Ombrix;

/// <summary>A small card without text. A press on it shows the text.</summary>
internal sealed class CardPreviewLayout(float size) : CanvasLayout<CardPreview>
{
    private const float SHAPE = CardLayout.WIDTH / CardLayout.HEIGHT;

    protected override void Build(Rect root, CardPreview preview)
    {
        root.Sized(size * SHAPE, size).PopsIn();
        preview.frame = root.Image("cardBack").Fill();
        preview.picture = preview.frame.Image("unknown").Sized(size * 0.54f, size * 0.54f).At(Spot.Middle, y: size * 0.1f);
        preview.picture.KeepsAspect = true;
        preview.button = root.With<Button>();
        preview.button.OnClick.Add(root.Sound("tap").Play);
    }
}
