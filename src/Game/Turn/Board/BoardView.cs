namespace Kestrane.Ombrix;

/// <summary>Lets whoever looks at the board feel what happens there.</summary>
internal sealed class BoardView : Component
{
    private const float CLOSER_SECONDS = 1.1f;
    private const float SHAKE_SECONDS = 0.35f;

    private static readonly Curve closer = new((0f, 0f), (0.18f, 1f), (0.45f, 0.8f), (1f, 0f));

    [SceneData] internal List<VirtualCamera> views = [];

    private float margin;
    private Vector3 angles;

    public override void Created()
    {
        base.Created();
        margin = views[0].Margin;
        angles = views[0].Transform.Angles;
    }

    /// <param name="way">Metres of the room around the board.</param>
    public void ComeCloser(float way) => this.Animate(CLOSER_SECONDS, t =>
    {
        foreach (VirtualCamera view in views)
            view.Margin = margin - way * t;
    }, closer);

    /// <param name="strength">In degrees.</param>
    public void Shake(float strength) => this.Animate(SHAKE_SECONDS, t =>
    {
        float left = strength * (1f - t);
        foreach (VirtualCamera view in views)
            view.Transform.Angles = angles + new Vector3(left * MathF.Sin(t * 26f), 0f, 0.6f * left * MathF.Sin(t * 19f));
    }, Curve.Linear);
}
