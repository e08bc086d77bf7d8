namespace Kestrane.Ombrix;

/// <summary>Progress, as a bar that fills from the left.</summary>
internal static class Bars
{
    public const float HEIGHT = 64f;
    private const float RIM = 8f;

    /// <summary>The least that both round ends of the filling need.</summary>
    private const float ROUND_ENDS = 48f;

    public static fillAnimation Bar(this Component parent, string picture = "barGreen", float width = 600f, float height = HEIGHT)
    {
        Image track = parent.Image("barTrack").Sized(width, height);
        fillAnimation bar = track.With<fillAnimation>();
        Rect way = track.Area().Fill(new(RIM, RIM, RIM + ROUND_ENDS, RIM + 2f));
        bar.rect = way.Image(picture).Fill(new(Right: -ROUND_ENDS)).Rect;
        bar.Set(0);
        return bar;
    }
}
