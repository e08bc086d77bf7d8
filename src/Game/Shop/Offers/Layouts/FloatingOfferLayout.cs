namespace Kestrane.Ombrix;

/// <summary>An offer in a crate under balloons, which sinks into view and sways.</summary>
[Asset("balloonOffer")]
internal sealed class FloatingOfferLayout : CanvasLayout<FloatingOffer>
{
    private const float WIDTH = 250f, HEIGHT = 470f, GOODS = 130f, PROGRESS_WIDTH = 300f, GAP = 20f, ASIDE = -140f, HINT = 330f;
    private const float SINK = 1600f, SINK_SECONDS = 1.6f, LEAVE_SECONDS = 0.9f;
    private const float SWAY_SECONDS = 7f, SWAY = 46f, BOB = 14f, TILT = 3f;

    /// <summary>
    /// Relative to the lower middle of the screen: a place over the open water, where the offer covers neither the next bridge nor the buttons
    /// nor the bar of auto-play. Further offers float above the first, beside the player.
    /// </summary>
    private static readonly Vector2 openWater = new(-250f, 326f);

    protected override void Build(Rect root, FloatingOffer popup)
    {
        (popup.id, popup.isBackgroundPopup) = ("floating_offer", true);
        root.Sized(WIDTH, HEIGHT).At(Spot.Bottom, openWater.X, openWater.Y);
        popup.canvasGroup = root.With<CanvasGroup>();
        Rect swaying = root.Area().Fill();
        foreach ((float x, float y, float size) in ((float, float, float)[])[(-62f, 34f, 150f), (62f, 34f, 150f), (0f, 0f, 180f)])
            swaying.Image("balloon").Sized(size, size).At(Spot.Top, x, y).PictureId("balloon");

        Rect crate = swaying.Area().Sized(WIDTH * 0.84f, 236f).At(Spot.Top, y: 156f);
        crate.Image("card").Fill().PictureId("popup_panel");
        popup.prizePanel = crate.Fitted(WIDTH * 0.8f, 160f).At(Spot.Middle, y: 22f).Stock(kind => new CrateGoodsLayout(kind, GOODS));
        popup.availability = crate.Text("", Look.Caption).At(Spot.TopLeft, 4f, -22f).Hidden();
        popup.price = swaying.PriceButton(Currencies.GEMS, 0, width: 220f).At(Spot.Top, y: 346f);
        popup.buy = popup.price.button;
        popup.buyCaption = swaying.Text("", Look.Caption).At(Spot.Top, y: 314f);
        popup.balances = swaying.Balances().At(Spot.Top, y: 30f);
        popup.progressBar = swaying.Add(new PrizeBarLayout(width: PROGRESS_WIDTH, isFlat: true)).At(Spot.Top, y: -84f).Hidden();
        popup.popupTimer = swaying.Countdown(isQuiet: true).At(Spot.Top, y: 452f);
        popup.timeText = popup.popupTimer.text;
        popup.close = crate.RoundButton(Look.Cross, 76f).At(Spot.TopRight, -34f, -30f);
        popup.ShowsWhereMoreIs(root, HINT);

        swaying.With<Animator>().State("Sway", SWAY_SECONDS).Loop().Track(t =>
        {
            float turn = t * MathF.Tau;
            swaying.AnchoredPosition = new Vector2(SWAY * MathF.Sin(turn), BOB * MathF.Sin(2f * turn));
            swaying.Transform.LocalAngles = new Vector3(0f, 0f, TILT * MathF.Cos(turn));
        }, Curve.Linear);
        swaying.AnimationId("movement_animation_address");

        Vector2 first = root.AnchoredPosition, place = first;
        popup.OnStartFloating.Add(() =>
        {
            place = popup.Place == 0 ? first : first + new Vector2(ASIDE, popup.Place * (HEIGHT + GAP));
            root.Animate(SINK_SECONDS, t => root.AnchoredPosition = place + new Vector2(0f, SINK * (1f - t)), Curve.OutQuad);
        });
        popup.OnClose.Add(() =>
        {
            root.Animate(LEAVE_SECONDS, t => root.AnchoredPosition = place + new Vector2(0f, SINK * t), Curve.InOutCubic);
            popup.Deactivate(LEAVE_SECONDS);
        });
    }
}
