namespace Kestrane.Ombrix;

/// <summary>The windmill: twelve sails with prizes, and one button.</summary>
[Asset("wheel_of_fortunepopup")]
internal sealed class WheelOfFortuneLayout : CanvasLayout<WheelOfFortunePopup>
{
    private const int SLICES = 12;
    private const float SIZE = 960f, FROM_TOP = 360f, CLOSE_SECONDS = 0.2f;

    protected override void Build(Rect root, WheelOfFortunePopup popup)
    {
        (popup.id, popup.isCanBeOverlay) = ("wheel_of_fortunepopup", true);
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();

        // In a long window it stays in the middle.
        Rect stage = root.Area().Sized(1080f, 1920f).At(Spot.Middle);
        Image light = stage.Image("rays").Sized(2000f, 2000f).At(Spot.Top, y: FROM_TOP + SIZE / 2f - 1000f).Turns();
        (light.Color, light.IgnoresPresses) = (new Color(255, 255, 255, 70), true);
        stage.Banner("Lucky wheel", width: 820f).At(Spot.Top, y: 130f);
        popup.wheel = stage.Add(new WheelLayout(SLICES, size: SIZE)).At(Spot.Top, y: FROM_TOP);
        popup.actionButton = stage.SmallButton("How likely?", Look.Blue, 360f).At(Spot.Top, y: FROM_TOP + SIZE + 310f);
        popup.playButton = stage.Area().Sized(Panels.POPUP_WIDTH, 160f).At(Spot.Top, y: FROM_TOP + SIZE + 110f)
            .MainButton("Spin", Look.Orange).Breathes();

        Particles confetti = root.Particles("confettiBit", burst: 70);
        confetti.Colors = Look.Confetti;
        foreach (SceneEvent stop in (SceneEvent[])[popup.OnStop, popup.OnStopSlow])
            stop.Add(confetti.Play);

        popup.OnClose.Add(() =>
        {
            popup.canvasGroup.FadeTo(0f, CLOSE_SECONDS);
            popup.Deactivate(CLOSE_SECONDS);
        });
        root.With<Animator>().State("In", CLOSE_SECONDS).Track(t => popup.canvasGroup.Alpha = t, Curve.Linear);
    }
}
