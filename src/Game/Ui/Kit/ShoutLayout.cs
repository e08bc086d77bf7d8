namespace Kestrane.Ombrix;

/// <summary>A single word that celebrates a moment, and disappears by itself.</summary>
internal sealed class ShoutLayout(string word, Weight weight) : CanvasLayout<Animator>
{
    public const string NAME = "Shout";

    /// <summary>The usual distance from the upper edge, below the mission bar and its timer.</summary>
    public const float PLACE = 350f;
    private const float WIDTH = 900f;
    private const float RISE = 20f;
    private const float OUTLINE = 0.075f;
    private static readonly Color dark = new(40, 22, 64);

    /// <summary>A colour that stands out from the sea and the islands.</summary>
    private static readonly Color coral = new(255, 158, 128);
    private static readonly Color sunlight = new(255, 226, 140, 200), clear = new(255, 226, 140, 0);

    private float Size => weight switch
    {
        Weight.Remark => 88f,
        Weight.Good => 104f,
        Weight.Great => 128f,
        Weight.Perfect => 156f,
        _ => 196f,
    };

    private Color Color => weight switch
    {
        Weight.Great => coral,
        Weight.Perfect or Weight.Jackpot => Look.Gold,
        _ => Color.White,
    };

    protected override void Build(Rect root, Animator motion)
    {
        root.SceneObject.Name = NAME;
        root.Sized(WIDTH, Size);
        CanvasGroup group = root.With<CanvasGroup>();
        bool isBig = weight >= Weight.Perfect;
        float seconds = weight == Weight.Jackpot ? 2f : 1.2f;
        AnimatorState shown = motion.State("Shown", seconds);
        if (isBig)
            AddLight(root, shown, seconds);

        TextStyle style = Look.Shout with { Size = Size, Color = Color, Outline = dark, OutlineWidth = Size * OUTLINE };
        Label text = root.Text(word, style).Fill();
        float beat = 0.14f / seconds;
        shown.Track(text.SetScale, new Curve((0f, 0.2f), (beat, 1.22f), (1.7f * beat, 0.96f), (2.3f * beat, 1f), (1f, 1f)))
            .Track(t => text.Rect.AnchoredPosition = new Vector2(0f, RISE * t), Curve.OutQuad)
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (1f - 0.25f / seconds, 1f), (1f, 0f)))
            .At(seconds, root.SceneObject.Destroy);
        if (isBig)
            shown.Track(t => text.Transform.LocalAngles = new Vector3(0f, 0f, Swing(t * seconds)));
    }

    /// <summary>The angle in degrees. The word comes to rest after a second.</summary>
    private static float Swing(float time) => 5f * MathF.Cos(time * 11f) * MathF.Exp(-4.5f * time);

    private void AddLight(Rect root, AnimatorState shown, float seconds)
    {
        Image light = root.Image("glow").Sized(Size * 7f, Size * 3.6f).At(Spot.Middle);
        light.IgnoresPresses = true;
        var glow = new Curve((0f, 0f), (0.12f / seconds, 1f), (0.5f, 0.5f), (1f, 0f));
        shown.Track(t => light.Color = Color.Lerp(clear, sunlight, t), glow);

        Particles sparks = root.Particles("spark", burst: weight == Weight.Jackpot ? 28 : 14);
        (sparks.Reach, sparks.Spread, sparks.Speed) = (new Vector3(Size * 1.5f, Size * 0.3f, 0f), 180f, 620f);
        (sparks.Gravity, sparks.Size, sparks.Colors) = (300f, 44f, [Color.White, Look.Gold]);
        shown.At(0.1f, sparks.Play);
    }
}
