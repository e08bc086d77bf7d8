/*
 * Builds the badge's bar, sticker and crown, and ties them to the badge's events, so that
 * DiceBadge itself only raises events and knows nothing of the pictures. The bar follows the
 * opened and closed events, the crown those of the two boards.
 */
namespace Kestrane.Ombrix;

/// <summary>A die, which wears a crown on the golden board. Its bar slides out while baskets fly in.</summary>
internal sealed class DiceBadgeLayout : CanvasLayout<DiceBadge>
{
    private const float BAR_WIDTH = 560f, BAR_X = 150f, BAR_Y = 130f, CROWN_SIZE = 74f;

    protected override void Build(Rect root, DiceBadge badge)
    {
        Rect bar = root.Area().Sized(BAR_WIDTH, 104f).At(Spot.TopLeft, BAR_X, BAR_Y).PopsIn().Hidden();
        badge.gaeBar = bar.Add(new GaeBarLayout("Dice", Currencies.DICE_POINTS, BAR_WIDTH)).At(Spot.Middle);
        new StickerLayout(Currencies.DICE_THROWS, "stickerDice", orFirst: false).Dress(root, badge);

        Image crown = root.Image("crown").Sized(CROWN_SIZE, CROWN_SIZE).At(Spot.TopLeft, 4f, -22f).PopsIn().Hidden();
        crown.Transform.LocalAngles = new Vector3(0f, 0f, 14f);
        // The crown starts hidden, so it stays away until ShowBoard(true) raises this event.
        badge.OnGoldenEvent.Add(crown.Show);
        badge.OnRegularEvent.Add(crown.Hide);
        badge.OnGoldenIntroductionStart.Add(() => crown.SmallJoy());

        badge.OnBarOpened.Add(bar.PopIn);
        badge.OnBarClosed.Add(bar.PopOut);
        (badge.waitForBarOpenDelay, badge.hideBarDelay) = (Gestures.POP_SECONDS, 0.8f);
    }
}
