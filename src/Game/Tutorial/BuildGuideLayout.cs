namespace Kestrane.Ombrix;

/// <summary>Shows new players how to use the build button, with a hand and a short text. Presses go through to the button.</summary>
internal sealed class BuildGuideLayout : CanvasLayout<MainTab>
{
    private const float HAND_SIZE = 150f;

    /// <summary>The hand points at the button's hammer from above, because the button's text is below the hammer.</summary>
    private const float HAND_ANGLE = 138f;
    private static readonly Vector2 rest = new(74f, 112f);
    private const float WORD_WIDTH = 420f;

    /// <summary>The text's height above the middle of the button, between the bet and the next pillar.</summary>
    private const float WORD_HEIGHT = 120f;
    private const float HOLD_SECONDS = 2.4f, WORD_SECONDS = 0.25f, END_SECONDS = 1.6f;

    /// <summary>The hand's distance from the button: it approaches, stays, and leaves.</summary>
    private static readonly Curve way = new((0f, 1f), (0.18f, 0f), (0.82f, 0f), (1f, 1f));
    private static readonly Curve press = new((0f, 1f), (0.18f, 1f), (0.24f, 0.84f), (0.78f, 0.84f), (0.84f, 1f), (1f, 1f));
    private static readonly Curve light = new((0f, 0f), (0.22f, 0f), (0.3f, 0.5f), (0.76f, 0.5f), (0.84f, 0f), (1f, 0f));
    private static readonly Curve arrival = new((0f, 0.6f), (0.6f, 1.3f), (1f, 1.15f));

    protected override void Build(Rect root, MainTab tab)
    {
        root.Sized(BuildButtonLayout.SIZE, BuildButtonLayout.SIZE);
        Image glow = root.Image("glow").Fill(-70f);
        Image hand = root.Image("hand").Sized(HAND_SIZE, HAND_SIZE).At(Spot.Middle);
        hand.Transform.LocalAngles = new Vector3(0f, 0f, HAND_ANGLE);
        glow.IgnoresPresses = hand.IgnoresPresses = true;
        CanvasGroup shown = hand.With<CanvasGroup>(), lit = glow.With<CanvasGroup>();
        Label word = root.Text("", Look.Shout with { Size = 96f }).Sized(WORD_WIDTH).At(Spot.Left, -WORD_WIDTH, WORD_HEIGHT);

        void Say(string text, float handAlpha = 0f)
        {
            (word.Text, shown.Alpha, lit.Alpha) = (text, handAlpha, 0f);
            word.SetScale(1f);
        }

        Animator motion = root.With<Animator>();
        AnimatorState nothing = motion.State("Nothing", 0f).At(0f, () => Say(""));
        AnimatorState hold = motion.State("Hold", HOLD_SECONDS).Loop().At(0f, () => Say("Hold", handAlpha: 1f))
            .Track(t => hand.Rect.AnchoredPosition = rest + new Vector2(40f * t, 44f * t), way)
            .Track(hand.SetScale, press)
            .Track(t => lit.Alpha = t, light);
        AnimatorState letGo = motion.State("Let go", WORD_SECONDS).At(0f, () => Say("Let go!")).Track(word.SetScale, arrival);
        AnimatorState again = motion.State("Again", WORD_SECONDS).At(0f, () => Say("Longer!")).Track(word.SetScale, arrival);
        AnimatorState alone = motion.State("Alone", END_SECONDS).At(0f, () => Say("Your turn!")).Track(word.SetScale, arrival)
            .Then("Nothing");

        tab.OnBabyStep.Add(hold.Play);
        tab.OnBabyStepHold.Add(nothing.Play);
        tab.OnBabyStepReleasePoint.Add(letGo.Play);
        tab.OnBabyStepRelease.Add(nothing.Play);
        tab.OnBabyStepFail.Add(again.Play);
        tab.OnBabyStepEnd.Add(alone.Play);
    }
}
