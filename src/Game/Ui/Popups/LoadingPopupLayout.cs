namespace Kestrane.Ombrix;

/// <summary>Covers slow work. It blocks presses at once, but becomes visible only after a moment, as most work is quick.</summary>
[Asset("loading")]
internal sealed class LoadingPopupLayout : CanvasLayout<PopUp>
{
    private const float WIDTH = 200f, HEIGHT = 160f;
    private const float HOP_SECONDS = 0.62f, HOP_HEIGHT = 96f;
    private const float SQUASH = 0.16f;

    protected override void Build(Rect root, PopUp popup)
    {
        popup.id = "loading";
        popup.isCanBeOverlay = true;
        root.Fill().Shade();
        root.With<CanvasGroup>();
        root.With<Appearance>();

        Image helmet = root.Image("helmet").Sized(WIDTH, HEIGHT);
        helmet.Rect.Pivot = new Vector2(0.5f, 0f);
        helmet.With<Animator>().State("Hop", HOP_SECONDS).Loop().Track(t =>
        {
            float height = MathF.Sin(t * MathF.PI), squash = SQUASH * MathF.Pow(1f - height, 3f);
            helmet.Rect.AnchoredPosition = new Vector2(0f, HOP_HEIGHT * height - HEIGHT / 2f);
            helmet.Transform.LocalScale = new Vector3(1f + squash, 1f - squash, 1f);
        });
    }

    private sealed class Appearance : Component
    {
        private const float SECONDS_UNTIL_SEEN = 0.3f;
        private const float SECONDS_TO_APPEAR = 0.3f;

        /// <summary>Limits the fade per frame. Otherwise, a busy machine with long frames would make the popup flash.</summary>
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
