namespace Kestrane.Ombrix;

internal sealed class OfferBadgesLayout : CanvasLayout<StickerContainer>
{
    protected override void Build(Rect root, StickerContainer stickers)
    {
        root.Sized(200f, 168f);
        stickers.shelf = root.Column(gap: Place.STEP - 168f).At(Spot.Top);
        stickers.template = new StickerLayout("raccoon", "stickerOffer");
    }
}
