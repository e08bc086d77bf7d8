/*
 * Sizes the badge's place beside the board and gives the container a template for its sticker,
 * which takes the general sticker look first and then adds a chip for the prize.
 */
namespace Kestrane.Ombrix;

internal sealed class MainScreenAdsLayout : CanvasLayout<StickerContainer>
{
    protected override void Build(Rect root, StickerContainer stickers)
    {
        root.Sized(200f, 168f);
        stickers.template = new PostcardStickerLayout();
    }

    private sealed class PostcardStickerLayout : CanvasLayout<PostcardSticker>
    {
        protected override void Build(Rect root, PostcardSticker sticker)
        {
            new StickerLayout("invite", "stickerGreen").Dress(root, sticker);
            Rect steps = root.Chip().At(Spot.Bottom, y: -4f);
            sticker.prize = steps.Image("step").Sized(40f, 40f);
            // Empty until PostcardSticker.Render writes the amount or the waiting text.
            sticker.amount = steps.Text("", Look.Caption);
        }
    }
}
