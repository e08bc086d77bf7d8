namespace Kestrane.Ombrix;

/// <summary>The prize on which a reel has stopped. It jumps out over the pillar, and waits there for the character.</summary>
internal sealed class PrizeLayout(Slot slot) : WorldLayout<Animator>
{
    private const float SIZE = 92f;
    private const float JUMP_SECONDS = 0.5f;
    private const float SWING_SECONDS = 1.8f;
    private const float TAKE_SECONDS = 0.35f;
    private const float LOW = -0.7f;
    private const float HIGH = 0.95f;

    /// <summary>The amount appears above the character's head, but low enough not to cover the mission bar when the pillar is far away.</summary>
    private const float AMOUNT_HEIGHT = 1.85f, AMOUNT_RISE = 0.2f;
    private const float AMOUNT_SECONDS = 1.1f;

    /// <summary>The delay after which the texts of the coins on the bridge have faded, even on the longest bridge at 25 frames a second.</summary>
    private const float AMOUNT_DELAY = 0.6f;

    /// <summary>Words stand in two small lines, because the buttons of events beside the character would hide the ends of a long one.</summary>
    private static readonly TextStyle number = Look.BoardShout with { Color = Look.Gold }, words = number with { Size = 42f };

    /// <summary>How often players are told that a bubble is nothing but a bubble.</summary>
    private const int TELLINGS = 3;
    private const string TOLD = "BubblesTold";

    protected override void Build(Transform root, Animator motion)
    {
        Rect canvas = root.Canvas(SIZE * 2f, SIZE * 2f, facesCamera: true);
        Image light = canvas.Image("rays").Sized(SIZE * 1.9f, SIZE * 1.9f).At(Spot.Middle);
        Image picture = canvas.Image("coin").Sized(SIZE, SIZE).At(Spot.Middle);
        CanvasGroup group = canvas.With<CanvasGroup>();
        Particles sparks = root.Particles("spark", burst: 12);
        (sparks.IsGlowing, sparks.Color, sparks.Size, sparks.Speed, sparks.Spread) = (true, Look.Gold, 0.16f, 2.2f, 180f);

        void Stand(float height) => root.LocalPosition = new Vector3(0f, height, 0f);
        void Grow(float scale) => picture.SetScale(scale);

        motion.State("Hidden", 0f).Track(_ => group.Alpha = 0f);
        motion.State("Jump", JUMP_SECONDS)
            .At(0f, () => picture.Picture = slot.chosenImages.Picture)
            .At(0f, () => light.SceneObject.SetActive(!slot.IsEmpty))
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (1f, 1f)))
            .Track(Stand, new Curve((0f, LOW), (0.6f, HIGH + 0.35f), (1f, HIGH)))
            .Track(Grow, new Curve((0f, 0.5f), (0.6f, 1.25f), (1f, 1f)))
            .Track(t => light.SetScale(t), new Curve((0f, 0f), (0.5f, 0f), (1f, 1f)))
            .Then("Swing");
        motion.State("Swing", SWING_SECONDS).Loop()
            .Track(t => Stand(HIGH + 0.06f * MathF.Sin(t * MathF.Tau)))
            .Track(t => light.Transform.LocalAngles = new Vector3(0f, 0f, t * 30f));
        motion.State("Take", TAKE_SECONDS).At(0f, sparks.Play)
            .Track(t => group.Alpha = 1f - t, Curve.InQuad)
            .Track(t => Stand(HIGH + 0.5f * t), Curve.OutQuad)
            .Track(Grow, new Curve((0f, 1f), (0.3f, 1.35f), (1f, 0.4f)))
            .Then("Hidden");

        AddAmount(root.Parent!);
        slot.OnFinish.Add(() => motion.Play("Jump"));
        slot.OnCollect.Add(() => motion.Play("Take"));
    }

    /// <summary>Adds the collected amount, which stays for a moment and rises. The next bridge may grow before it by then.</summary>
    private void AddAmount(Transform pillar)
    {
        Rect canvas = pillar.Canvas(SIZE * 3f, SIZE, facesCamera: true, isInFront: true);
        Label amount = canvas.Text("", number).Fill();
        CanvasGroup group = canvas.With<CanvasGroup>();
        Animator motion = canvas.With<Animator>();
        motion.State("Hidden", 0f).Track(_ => group.Alpha = 0f);
        motion.State("Wait", AMOUNT_DELAY).Track(_ => group.Alpha = 0f).Then("Rise");
        motion.State("Rise", AMOUNT_SECONDS)
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (0.7f, 1f), (1f, 0f)))
            .Track(amount.SetScale, new Curve((0f, 0.4f), (0.15f, 1.15f), (0.25f, 1f), (1f, 1f)))
            .Track(t => canvas.Transform.LocalPosition = new Vector3(0f, AMOUNT_HEIGHT + AMOUNT_RISE * t, 0f), Curve.OutQuad)
            .Then("Hidden");
        slot.OnCollect.Add(() =>
        {
            Preferences known = slot.Host.Preferences;
            if (!slot.IsEmpty || known.GetInt(TOLD) >= TELLINGS)
                return;

            known.SetInt(TOLD, known.GetInt(TOLD) + 1);
            amount.Text = "Just a\nbubble!";
            amount.Style = words;
            motion.Play("Wait");
        });
        slot.OnCollectAmount.Add(won =>
        {
            amount.Text = $"+{Conversion.FormatNumber(won, NumberFormat.Billion, 3)}";
            amount.Style = number;
            motion.Play("Wait");
        });
    }
}
