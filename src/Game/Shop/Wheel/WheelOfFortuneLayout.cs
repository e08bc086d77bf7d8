namespace Kestrane.Ombrix;

/// <summary>A windmill with twelve prizes on its sails, and one button.</summary>
[Asset("wheel_of_fortunepopup")]
internal sealed class WheelOfFortuneLayout : CanvasLayout<WheelOfFortunePopup>
{
    private const int SLICES = 12;
    private const float SIZE = 960f, FROM_TOP = 360f, CLOSE_SECONDS = 0.2f;
    private const int SAILS = 4;

    /// <summary>A margin for windows that are larger than the canvas.</summary>
    private const float BEYOND = -500f;

    private static readonly (float X, float Y, float Size)[] clouds =
        [(-390f, 830f, 330f), (420f, 690f, 260f), (-470f, -330f, 300f), (500f, -250f, 360f)];
    private static readonly Color grass = new(63, 157, 58);

    protected override void Build(Rect root, WheelOfFortunePopup popup)
    {
        (popup.id, popup.isCanBeOverlay) = ("wheel_of_fortunepopup", true);
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().With<Curtain>();
        root.Image("sky").Fill(new(Panels.BEYOND, BEYOND, Panels.BEYOND, BEYOND));

        // In a long window, the stage stays in the middle.
        Rect stage = root.Area().Sized(1080f, 1920f).At(Spot.Middle);
        AddCountry(stage);
        popup.wheel = stage.Add(new WheelLayout(SLICES, size: SIZE)).At(Spot.Top, y: FROM_TOP);
        for (int i = 0; i < SAILS; i++)
            AddSail(popup.wheel.disc, 45f + i * 360f / SAILS);

        // The sails turn behind the banner.
        stage.Banner("Lucky wheel", "ribbon", 820f, out popup.title).At(Spot.Top, y: 130f);
        popup.actionButton = stage.SmallButton("How likely?", Look.Blue, 360f).At(Spot.Top, y: FROM_TOP + SIZE + 440f);
        popup.playButton = stage.Area().Sized(Panels.POPUP_WIDTH, 160f).At(Spot.Top, y: FROM_TOP + SIZE + 250f)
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

    /// <summary>The mill's tower under the wheel, on a meadow that fills the window.</summary>
    private static void AddCountry(Rect stage)
    {
        const float MIDDLE = 960f - FROM_TOP - SIZE / 2f, COUNTRY = 2000f;
        foreach ((float x, float y, float size) in clouds)
            stage.Image("cloud").Sized(size, size * 0.5f).At(Spot.Middle, x, y).KeepsAspect = true;

        // In a wide window the country goes on at both sides.
        foreach (float x in (float[])[-COUNTRY, COUNTRY])
            stage.Image("hills").At(Spot.Middle, x, MIDDLE - 550f);
        stage.Image("mill").At(Spot.Middle, y: MIDDLE - 550f);
        stage.Image("white").Sized(3f * COUNTRY, 1200f).At(Spot.Middle, y: MIDDLE - 1699f).Color = grass;
    }

    /// <summary>The sail lies behind the slices, and is visible only beyond the rim.</summary>
    private static void AddSail(Rect disc, float degrees)
    {
        Rect way = disc.Area().At(Spot.Middle);
        way.SiblingIndex = 0;
        way.Transform.LocalAngles = new Vector3(0f, 0f, degrees);
        way.Image("millSail").Sized(170f, 290f).At(Spot.Middle, y: SIZE / 2f + 110f).IgnoresPresses = true;
    }
}
