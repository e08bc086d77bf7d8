namespace Kestrane.Ombrix;

/// <summary>A day of the calendar: its present in light if it is today's, with a check mark if it was taken.</summary>
/// <param name="height">Everything on the card is drawn in proportion to it.</param>
/// <param name="isLast">The last day has a golden card.</param>
internal sealed class DailyGiftLayout(int day, float width, float height, bool isLast) : CanvasLayout<DailyGift>
{
    private const float PRIZE_SIZE = 0.5f, TICK_SIZE = 0.31f, TITLE_SIZE = 0.147f, SMALLEST_TITLE = 28f;
    private const float OPENING_SECONDS = 0.45f;
    private const float TAKEN_OPACITY = 0.55f;

    protected override void Build(Rect root, DailyGift gift)
    {
        root.Sized(width, height);
        gift.dayid = day;

        Rect card = root.Area().Fill();
        Image glow = card.Image("cardGlow").Fill(-26f).Hidden();
        card.Image(isLast ? "cardGold" : "card").Fill();
        Image today = card.Image("cardGreen").Fill().Hidden();
        Label title = card.Text($"Day {day}", Look.Strong with { Size = MathF.Max(SMALLEST_TITLE, height * TITLE_SIZE) })
            .At(Spot.Top, y: height * 0.066f);

        float prizeSize = height * PRIZE_SIZE, tickSize = height * TICK_SIZE;
        Rect present = card.Area().Sized(width, prizeSize * 1.2f).At(Spot.Bottom, y: height * 0.096f);
        CanvasGroup presence = present.With<CanvasGroup>();
        gift.prizePanel = present.PrizesWithin(prizeSize, width - 24f);

        Image tick = card.Image("tick").Sized(tickSize, tickSize).At(Spot.TopRight, -10f, -10f).Hidden().PopsIn();
        gift.localVsign = tick.Transform;

        Animator motion = card.With<Animator>();
        motion.State("Rest", 0.1f).Track(_ => card.SetScale(1f));
        motion.State("Today", 1.6f).Loop().Track(t => card.SetScale(1f + 0.03f * MathF.Sin(t * MathF.Tau)));
        AnimatorState opening = motion.State("Open", OPENING_SECONDS)
            .Track(card.SetScale, new Curve((0f, 1f), (0.4f, 0.9f), (0.8f, 1.12f), (1f, 1f)))
            .Track(t => card.LocalAngles = new Vector3(0f, 0f, 5f * MathF.Sin(t * 3f * MathF.Tau) * (1f - t)))
            .Then("Rest");
        gift.unlockingDuration = OPENING_SECONDS * 0.7f;

        gift.OnLock.Add(tick.Hide);
        gift.OnLock.Add(() => ShowTaken(isTaken: false));
        gift.OnLock.Add(glow.Hide);
        gift.OnLock.Add(today.Hide);
        gift.OnCurrentDay.Add(glow.Show);
        gift.OnCurrentDay.Add(today.Show);
        gift.OnCurrentDay.Add(() => title.Text = "Today");
        gift.OnCurrentDay.Add(() => motion.Play("Today"));
        gift.OnUnlocking.Add(opening.Play);
        gift.OnUnlocking.Add(card.Sound("gift").Play);
        gift.OnUnlocking.Add(Sparks(card).Play);
        gift.OnUnlock.Add(tick.PopIn);
        gift.OnUnlock.Add(glow.Hide);
        gift.OnUnlock.Add(today.Hide);
        gift.OnUnlock.Add(() => ShowTaken(isTaken: true));
        gift.prizePanel.OnPrizeCardInstantiated += prize => prize.card.txt!.SetTextVisibility(gift.IsLocked);

        // A present that was taken is shown without its amount.
        void ShowTaken(bool isTaken)
        {
            presence.Alpha = isTaken ? TAKEN_OPACITY : 1f;
            foreach (PrizeCard prize in present.SceneObject.GetAllBelow<PrizeCard>())
                prize.card.txt!.SetTextVisibility(!isTaken);
        }
    }

    private static Particles Sparks(Rect card)
    {
        Particles sparks = card.Particles("spark", burst: 24);
        (sparks.Speed, sparks.Spread, sparks.Gravity, sparks.Size, sparks.Color) = (900f, 180f, 600f, 60f, Look.Gold);
        return sparks;
    }
}
