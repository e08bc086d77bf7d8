namespace Kestrane.Ombrix;

/// <summary>Covers slow work. It takes presses at once, but is seen only after a moment: most work is quick.</summary>
[Asset("loading")]
internal sealed class LoadingPopupLayout : CanvasLayout<PopUp>
{
    private const float PICTURE_SIZE = 160f;
    private const float TURN_SECONDS = 1.2f;

    protected override void Build(Rect root, PopUp popup)
    {
        popup.id = "loading";
        popup.isCanBeOverlay = true;
        root.Fill().Shade();
        root.With<CanvasGroup>();
        root.With<Appearance>();

        Image hourglass = root.Image("hourglass").Sized(PICTURE_SIZE, PICTURE_SIZE);
        hourglass.With<Animator>().State("Turn", TURN_SECONDS).Loop()
            .Track(t => hourglass.Transform.LocalAngles = new Vector3(0f, 0f, t * -360f), Curve.InOutCubic);
    }

    private sealed class Appearance : Component
    {
        private const float SECONDS_UNTIL_SEEN = 0.3f;
        private const float SECONDS_TO_APPEAR = 0.3f;

        /// <summary>A busy machine has long frames: all would be dark from one to the next, and often bright again in the third.</summary>
        private const float LONGEST_STEP = 0.05f;

        private float seconds;

        public override void Enabled() => Show(0f);

        public override void Update(float deltaTime) => Show(seconds + MathF.Min(deltaTime, LONGEST_STEP));

        private void Show(float seconds)
        {
            this.seconds = seconds;
            SceneObject.Get<CanvasGroup>()!.Alpha = Math.Clamp((seconds - SECONDS_UNTIL_SEEN) / SECONDS_TO_APPEAR, 0f, 1f);
        }
    }
}
