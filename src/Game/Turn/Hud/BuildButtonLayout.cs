namespace Kestrane.Ombrix;

/// <summary>Under the right thumb: held down it lets the bridge grow.</summary>
internal sealed class BuildButtonLayout : CanvasLayout<PlayButton>
{
    public const float SIZE = 280f;
    private const float SINK_SECONDS = 0.08f;
    private const float RISE_SECONDS = 0.2f;

    protected override void Build(Rect root, PlayButton button)
    {
        root.Sized(SIZE, SIZE);
        Image face = root.Image("build").Fill();
        face.Image("hammer").Sized(132f, 132f).At(Spot.Middle, y: 34f);
        face.Text("BUILD", Look.Number).At(Spot.Bottom, y: 52f);

        root.With<EarlyPress>().button = button;
        button.OnButtonDown.Add(() => face.Transform.ScaleTo(0.92f, SINK_SECONDS));
        button.OnButtonReleased.Add(() => face.Transform.ScaleTo(1f, RISE_SECONDS, Curve.OutBack));
        button.OnInactiveClick.Add(root.Sound("error").Play);
        button.OnInactiveClick.Add(() => _ = face.Animate(RISE_SECONDS, t => face.Rect.AnchoredPosition = Shake(t), Curve.Linear));
    }

    /// <summary>No.</summary>
    private static Vector2 Shake(float t) => new(14f * MathF.Sin(t * 3f * MathF.Tau) * (1f - t), 0f);
}
