/*
 * Builds one reward card of the invite popup and ties its look to the events of its DailyGift.
 * InvitePopup.Render adds such cards as it needs them, and Build hands the gift its prize panel
 * and unlocking time. After that the gift's events switch the card between three looks: plain when
 * locked, green and glowing for the current day, ticked with faded prizes once unlocked.
 */
namespace Kestrane.Ombrix;

/// <summary>The reward for one friend: highlighted if it is the next, and ticked off when the player has it.</summary>
internal sealed class InviteGiftLayout : CanvasLayout<DailyGift>
{
    private const float WIDTH = 146f, HEIGHT = 176f, PRIZE_SIZE = 100f, TICK_SIZE = 68f;
    private const float OPENING_SECONDS = 0.4f, TAKEN_OPACITY = 0.55f;

    protected override void Build(Rect root, DailyGift gift)
    {
        root.Sized(WIDTH, HEIGHT);
        Image glow = root.Image("cardGlow").Fill(-22f).Hidden();
        root.Image("card").Fill();
        Image next = root.Image("cardGreen").Fill().Hidden();
        Rect present = root.Area().Sized(WIDTH, PRIZE_SIZE * 1.2f).At(Spot.Middle);
        CanvasGroup presence = present.With<CanvasGroup>();
        gift.prizePanel = present.PrizesWithin(PRIZE_SIZE, WIDTH - 16f).At(Spot.Middle);
        Image tick = root.Image("tick").Sized(TICK_SIZE, TICK_SIZE).At(Spot.TopRight, -12f, -12f).Hidden().PopsIn();

        gift.unlockingDuration = OPENING_SECONDS;
        gift.OnLock.Add(() => Show(isTaken: false, isNext: false));
        gift.OnCurrentDay.Add(() => Show(isTaken: false, isNext: true));
        gift.OnUnlock.Add(() => Show(isTaken: true, isNext: false));
        gift.OnUnlocking.Add(root.Beat);
        gift.OnUnlocking.Add(root.Sound("gift").Play);

        // Sets the opacity, both highlights and the tick on every call, because InvitePopup reuses
        // cards and an earlier state must not linger. Only the prizes fade to 0.55, as the
        // CanvasGroup sits on their area and not on the card.
        void Show(bool isTaken, bool isNext)
        {
            presence.Alpha = isTaken ? TAKEN_OPACITY : 1f;
            glow.SceneObject.SetActive(isNext);
            next.SceneObject.SetActive(isNext);
            if (isTaken)
                tick.PopIn();
            else
                tick.Hide();
        }
    }
}
