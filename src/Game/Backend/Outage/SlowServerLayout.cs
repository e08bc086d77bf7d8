namespace Kestrane.Ombrix;

/// <summary>Tells the player that an answer is late, long before the call times out. The sign lets presses through.</summary>
[Asset("slowServer")]
internal sealed class SlowServerLayout : CanvasLayout<Animator>
{
    public const string SLOW = "slow";

    private const float DISTANCE_FROM_TOP = 500f;
    private const float FADE_SECONDS = 0.3f;

    protected override void Build(Rect root, Animator motion)
    {
        root.Fill();
        Rect sign = root.Row(gap: 20f, padding: new(32f, 12f, 44f, 16f)).Background("chip").At(Spot.Top, y: DISTANCE_FROM_TOP);
        sign.Image("satellite").Sized(72f, 72f);
        sign.Text("The islands are slow to answer...", Look.Hint);

        CanvasGroup group = sign.With<CanvasGroup>();
        group.IgnoresPresses = true;
        motion.Flag(SLOW, FADE_SECONDS, t => group.Alpha = t);
    }
}
