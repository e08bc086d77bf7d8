namespace Kestrane.Ombrix;

internal sealed class OfferBadgesLayout : CanvasLayout<StickerContainer>
{
    protected override void Build(Rect root, StickerContainer stickers)
    {
        root.Sized(200f, 168f);
        stickers.template = new StickerLayout("raccoon", "stickerOffer");
    }
}
