namespace Kestrane.Ombrix;

/// <summary>A prize on the boat's deck: its picture and amount.</summary>
/// <param name="kind">The currency or prize type, which names the picture.</param>
internal sealed class DeckCardLayout(string kind) : CanvasLayout<PromotionGameTooltip>
{
    public const float WIDTH = 292f, HEIGHT = 600f;
    private const float PICTURE = 230f, PICTURE_TOP = 76f, LIGHT = 880f;

    private static readonly Color air = new(120, 196, 248), beams = new(255, 255, 255, 210);

    protected override void Build(Rect root, PromotionGameTooltip prize)
    {
        root.Sized(WIDTH, HEIGHT);
        Rect body = root.Area().Sized(WIDTH, HEIGHT).At(Spot.Middle);
        root.With<DroppingGoods>().body = body;
        Rect view = body.Framed(WIDTH, HEIGHT, out _);
        view.Image("white").Fill().Color = air;
        view.Image("rays").Sized(LIGHT, LIGHT).At(Spot.Top, y: PICTURE_TOP + (PICTURE - LIGHT) / 2f).Color = beams;

        (Rect picture, Label amount) = body.Goods(prize, kind, PICTURE);
        picture.At(Spot.Top, y: PICTURE_TOP);
        amount.Sized(WIDTH - 24f, 110f).At(Spot.Top, y: 362f);
    }
}
