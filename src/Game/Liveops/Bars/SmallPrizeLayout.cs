/*
 * Builds a prize card below the bar and wires two ways to close it: a button on the card and the
 * end of a timed animator state. Both call the popup's own Close, so a tap and the timeout end it
 * alike.
 */
namespace Kestrane.Ombrix;

/// <summary>Shows a small prize of the bar for a moment, without a tap. A tap takes it sooner.</summary>
[Asset("smallPrize")]
internal sealed class SmallPrizeLayout : CanvasLayout<RewardClaimPopup>
{
    private const float SECONDS = 1.3f, CLOSE_SECONDS = 0.15f;

    private const float PRIZE_SIZE = 130f;

    protected override void Build(Rect root, RewardClaimPopup popup)
    {
        popup.id = "smallPrize";
        popup.isCanBeOverlay = true;
        Rect card = root.Fill().Row(padding: new(48f, 18f, 48f, 8f)).At(Spot.Top, y: Place.BELOW_BAR).Background("card").PopsIn();
        popup.canvasGroup = card.With<CanvasGroup>();
        popup.prizepanel = card.Prizes(PRIZE_SIZE);
        popup.claim = card.WithOne<Button>();
        popup.OnClaimClick.Add(popup.Close);

        SoundSource sound = root.Sound("open");
        // At 0 s the state makes the card opaque and plays the sound; at 1.3 s it closes the
        // popup.
        root.With<Animator>().State("In", SECONDS)
            .At(0f, () => popup.canvasGroup.Alpha = 1f)
            .At(0f, sound.Play)
            .At(SECONDS, popup.Close);
        popup.FadesAway(CLOSE_SECONDS);
    }
}
