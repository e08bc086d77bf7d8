namespace Kestrane.Ombrix;

/// <summary>The way to the grand prize on top, the wheel below, and a basket for the prizes.</summary>
internal sealed class TrailCanvasLayout : CanvasLayout<TrailCanvas>
{
    private const float MARGIN = 28f, BAR_WIDTH = 760f, BASKET = 132f;

    /// <summary>The height of the mist in the distance, in front of which the progress bar is easy to read.</summary>
    private const float MIST_HEIGHT = 330f;

    protected override void Build(Rect screen, TrailCanvas canvas)
    {
        screen.Fill();
        canvas.gamePlay = screen.SceneObject.Scene.Add(new TrailStageLayout()).Behind(canvas);
        Image haze = screen.Image("mist").Dock(Side.Top, MIST_HEIGHT, new(Left: Panels.BEYOND, Right: Panels.BEYOND));
        (canvas.gamePlay.mist, haze.IgnoresPresses) = (haze, true);
        canvas.controls = screen.Area().Fill().With<CanvasGroup>();
        canvas.progressBar = canvas.controls.Add(new MilestoneScrollLayout("Trail", "lotus", BAR_WIDTH)).At(Spot.TopLeft, MARGIN, 20f);
        canvas.gamePlay.stage.ceiling = canvas.progressBar.Area().Sized(0f, 0f).At(Spot.Bottom);
        Rect buttons = canvas.controls.Row(gap: 16f).At(Spot.TopRight, MARGIN, 44f);
        canvas.infoButton = buttons.RoundButton(Look.Info, 108f);
        canvas.backButton = buttons.RoundButton(Look.Cross, 108f);
        canvas.backButton.OnClick.Add(canvas.OnBackClicked.Raise);
        canvas.LeaveEarlyBy(canvas.backButton);
        canvas.countdown = screen.Countdown().At(Spot.TopRight, MARGIN, 172f);
        canvas.wheel = screen.Add(new WheelControlsLayout("Trail", Currencies.TRAIL_SPINS, "balloon"));
        canvas.prizeGranter = screen.Add(new WheelBasketLayout(canvas.wheel, Currencies.TRAIL_SPINS, BASKET));

        // The controls are locked until the player has arrived.
        canvas.controls.IsInteractable = canvas.wheel.spinButton.isInteractable = false;
        canvas.popUps = screen.Area().Fill().With<Popups>();
    }
}
