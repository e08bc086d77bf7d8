/*
 * Builds what CameraBonusEffect plays: a label for the amount, sparks, and an animation that hides
 * the effect at its end, ready for the next amount.
 */
namespace Kestrane.Ombrix;

/// <summary>The amount rises from its counter, with a few sparks.</summary>
internal sealed class BonusEffectLayout : CanvasLayout<CameraBonusEffect>
{
    private const float SECONDS = 0.9f;
    private const float RISE = 70f;

    protected override void Build(Rect root, CameraBonusEffect effect)
    {
        root.At(Spot.Bottom, y: -20f);
        CanvasGroup group = root.With<CanvasGroup>();
        Label amount = effect.effectText = root.Text("", Look.Heading);

        // No burst yet: Play sets it from the amount before it shows the effect.
        Particles sparks = effect.particleSystem = root.Particles("spark", burst: 0);
        sparks.PlaysWhenShown = true;
        sparks.Speed = 500f;
        sparks.Spread = 180f;
        sparks.Size = 32f;

        // The amount pops from half size to 1.15 and settles at 1, while the group stays opaque
        // until 0.7 and then fades out.
        root.With<Animator>().State("Rise", SECONDS)
            .Track(t => amount.Rect.AnchoredPosition = new Vector2(0f, -RISE * t), Curve.OutQuad)
            .Track(amount.SetScale, new Curve((0f, 0.5f), (0.2f, 1.15f), (0.35f, 1f)))
            .Track(t => group.Alpha = t, new Curve((0f, 1f), (0.7f, 1f), (1f, 0f)))
            .At(SECONDS, effect.Hide);
    }
}
