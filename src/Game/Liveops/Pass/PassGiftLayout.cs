namespace Kestrane.Ombrix;

internal sealed class PassGiftLayout(string card, Color shade) : CanvasLayout<PassGift>
{
    public const float WIDTH = 324f;
    private const float HEIGHT = 166f;
    private const float PICTURE_SIZE = 128f;

    /// <summary>The size of each of several prizes, before they are made to fit.</summary>
    private const float SMALL_SIZE = 84f;

    internal static readonly Insets BesidePicture = new(PICTURE_SIZE + 10f, 8f, 14f, 18f), BelowSeveral = new(14f, 88f, 14f, 12f);

    protected override void Build(Rect root, PassGift gift)
    {
        root.Sized(WIDTH, HEIGHT);
        (gift.card, gift.shade) = (card, shade);
        gift.clickButton = root.With<Button>();
        gift.light = root.Image("cardGlow").Fill(-20f).Breathes();
        gift.plate = root.Image(card).Fill();
        gift.picture = root.Image("unknown").Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Left, 14f, 4f).PictureId("currency_sprite");
        gift.picture.KeepsAspect = true;
        gift.severalPlace = root.Area().Sized(WIDTH - 56f, HEIGHT - 30f).At(Spot.Middle).Hidden();
        gift.several = gift.severalPlace.PrizesWithin(SMALL_SIZE, WIDTH - 56f, hasTooltips: false).At(Spot.Middle);
        gift.tooltip = root.With<PrizeTooltip>();

        Rect words = gift.words = root.Column(gap: 4f).Fill(BesidePicture);
        gift.amount = words.Text("", Look.Number with { Size = 52f });
        Image claim = words.Image("buttonGreen").Sized(158f, 66f);
        claim.Text("Claim", Look.Green.Text with { Size = 36f });
        gift.claim = claim;

        gift.tick = root.Image("tick").Sized(72f, 72f).At(Spot.BottomRight, 6f, 8f).PopsIn();
        Image padlock = root.Image("lock").Sized(76f, 76f).At(Spot.TopRight, -12f, -14f).PopsIn().Hidden();
        gift.OnLock.Add(padlock.PopIn);
        gift.OnUnlock.Add(padlock.PopOut);
        gift.OnLockedClick.Add(padlock.Beat);
        gift.OnWaitingClick.Add(gift.picture.Beat);
        SoundSource tap = root.Sound("tap");
        gift.OnWaitingClick.Add(tap.Play);
        gift.OnLockedClick.Add(tap.Play);
    }
}
