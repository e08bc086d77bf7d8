namespace Kestrane.Ombrix;

/// <summary>Covers slow work. It takes presses at once, but is seen only after a moment: most work is quick.</summary>
[Asset("loading")]
internal sealed class LoadingPopupLayout : CanvasLayout<PopUp>
{
    private const float PICTURE_SIZE = 160f;
    private const float TURN_SECONDS = 1.2f;
    private const float SECONDS_UNTIL_SEEN = 0.6f;

    protected override void Build(Rect root, PopUp popup)
    {
        popup.id = "loading";
        popup.isCanBeOverlay = true;
        root.Fill().Shade();
        CanvasGroup group = root.With<CanvasGroup>();
        root.With<Animator>().State("In", SECONDS_UNTIL_SEEN).Track(t => group.Alpha = t, new Curve((0f, 0f), (0.5f, 0f), (1f, 1f)));

        Image hourglass = root.Image("hourglass").Sized(PICTURE_SIZE, PICTURE_SIZE);
        hourglass.With<Animator>().State("Turn", TURN_SECONDS).Loop()
            .Track(t => hourglass.Transform.LocalAngles = new Vector3(0f, 0f, t * -360f), Curve.InOutCubic);
    }
}
