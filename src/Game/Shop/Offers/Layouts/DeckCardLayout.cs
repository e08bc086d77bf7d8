namespace Kestrane.Ombrix;

/// <summary>A prize on the boat's deck: its picture and amount.</summary>
/// <param name="kind">The currency or prize type, which names the picture.</param>
internal sealed class DeckCardLayout(string kind) : CanvasLayout<PromotionGameTooltip>
{
    public const float WIDTH = 292f, HEIGHT = 600f;
    private const float PICTURE = 276f;

    protected override void Build(Rect root, PromotionGameTooltip prize)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect body = root.Area().Sized(WIDTH, HEIGHT).Background("cardBlue").At(Spot.Middle);
        root.With<DroppingGoods>().body = body;

        (Rect picture, Label amount) = body.Goods(prize, kind, PICTURE);
        picture.At(Spot.Top, y: 60f);
        amount.Sized(WIDTH - 24f, 110f).At(Spot.Top, y: 362f);
    }
}
