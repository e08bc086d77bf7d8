namespace Kestrane.Ombrix;

/// <summary>Covers slow work. Every canvas with a popup queue holds one from the start.</summary>
[Asset("loading")]
internal sealed class LoadingPopupLayout : CanvasLayout<PopUp>
{
    private const float PICTURE_SIZE = 160f;
    private const float TURN_SECONDS = 1.2f;

    protected override void Build(Rect root, PopUp popup)
    {
        popup.id = "loading";
        popup.isCanBeOverlay = true;
        root.Fill().Background("shade");

        Image hourglass = root.Image("hourglass").Sized(PICTURE_SIZE, PICTURE_SIZE);
        hourglass.With<Animator>().State("Turn", TURN_SECONDS).Loop()
            .Track(t => hourglass.Transform.LocalAngles = new Vector3(0f, 0f, t * -360f), Curve.InOutCubic);
    }
}
