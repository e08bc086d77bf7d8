namespace Kestrane.Ombrix;

internal sealed class MainScreenAdsLayout : CanvasLayout<StickerContainer>
{
    protected override void Build(Rect root, StickerContainer stickers)
    {
        root.Sized(200f, 168f);
        stickers.template = new PostcardStickerLayout();
    }

    /// <summary>It says what comes with it.</summary>
    private sealed class PostcardStickerLayout : CanvasLayout<Sticker>
    {
        protected override void Build(Rect root, Sticker sticker)
        {
            new StickerLayout("invite", "stickerGreen").Dress(root, sticker);
            Rect steps = root.Chip().At(Spot.Bottom, y: -4f);
            steps.Image("step").Sized(40f, 40f);
            steps.Text("+10", Look.Caption);
        }
    }
}
