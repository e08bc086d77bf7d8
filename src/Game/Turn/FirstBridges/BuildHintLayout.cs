namespace Kestrane.Ombrix;

/// <summary>Lies over the build button, and takes no presses from it.</summary>
internal sealed class BuildHintLayout : CanvasLayout<BuildHint>
{
    private const float HAND_SIZE = 190f;
    private const float WORD_WIDTH = 380f;

    /// <summary>Above the middle of the button: the bet is beside it, and the next pillar over it.</summary>
    private const float WORD_HEIGHT = 120f;
    private const float HOLD_SECONDS = 2.4f;
    private const float LET_GO_SECONDS = 0.25f;

    /// <summary>From beside the button onto it, and away again.</summary>
    private static readonly Curve way = new((0f, 1f), (0.18f, 0f), (0.82f, 0f), (1f, 1f));
    private static readonly Curve press = new((0f, 1f), (0.18f, 1f), (0.24f, 0.84f), (0.78f, 0.84f), (0.84f, 1f), (1f, 1f));
    private static readonly Curve light = new((0f, 0f), (0.22f, 0f), (0.3f, 0.8f), (0.76f, 0.8f), (0.84f, 0f), (1f, 0f));

    protected override void Build(Rect root, BuildHint hint)
    {
        root.Sized(BuildButtonLayout.SIZE, BuildButtonLayout.SIZE);
        Image glow = root.Image("glow").Fill(-70f);
        Image hand = root.Image("hand").Sized(HAND_SIZE, HAND_SIZE).At(Spot.Middle);
        glow.IgnoresPresses = hand.IgnoresPresses = true;
        CanvasGroup shown = hand.With<CanvasGroup>(), lit = glow.With<CanvasGroup>();
        Label word = root.Text("", Look.Shout with { Size = 96f }).Sized(WORD_WIDTH).At(Spot.Left, -WORD_WIDTH, WORD_HEIGHT);

        void Say(string text, float handAlpha)
        {
            (word.Text, shown.Alpha, lit.Alpha) = (text, handAlpha, 0f);
            word.SetScale(1f);
        }

        hint.motion = root.With<Animator>();
        hint.motion.State(BuildHint.HELD, 0f).At(0f, () => Say("", handAlpha: 0f));
        hint.motion.State(BuildHint.HOLD, HOLD_SECONDS).Loop().At(0f, () => Say("Hold", handAlpha: 1f))
            .Track(t => hand.Rect.AnchoredPosition = new Vector2(30f + 50f * t, -90f - 50f * t), way)
            .Track(hand.SetScale, press)
            .Track(t => lit.Alpha = t, light);
        hint.motion.State(BuildHint.LET_GO, LET_GO_SECONDS).At(0f, () => Say("Let go!", handAlpha: 0f))
            .Track(word.SetScale, new Curve((0f, 0.6f), (0.6f, 1.3f), (1f, 1.15f)));
    }
}
