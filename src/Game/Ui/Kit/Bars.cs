namespace Kestrane.Ombrix;

/// <summary>Progress, as a bar that fills from the left.</summary>
internal static class Bars
{
    public const float HEIGHT = 64f;
    public const float RIM = 8f;

    /// <summary>The least that both round ends of the filling need.</summary>
    private const float ROUND_ENDS = 48f;

    /// <param name="start">What something else covers at its start and at its end, where no progress would be seen.</param>
    public static fillAnimation Bar(
        this Component parent, string picture = "barGreen", float width = 600f, float height = HEIGHT, float start = 0f, float end = 0f)
    {
        start = MathF.Max(0f, start - RIM - ROUND_ENDS);
        Image track = parent.Image("barTrack").Sized(width, height);
        fillAnimation bar = track.With<fillAnimation>();
        Rect way = track.Area().Fill(new(RIM + start, RIM, RIM + ROUND_ENDS + end, RIM + 2f));
        bar.rect = way.Image(picture).Fill(new(Left: -start, Right: -ROUND_ENDS)).Rect;
        bar.Set(0);
        return bar;
    }

    /// <summary>For things of that size along the bar: the filling reaches each at its share. The first one begins where it does.</summary>
    /// <param name="isInside">The last one doesn't stand out at the end.</param>
    public static Rect Stops(this fillAnimation bar, float size, bool isInside) =>
        bar.rect!.Parent!.Area().Fill(new(Left: ROUND_ENDS, Right: -ROUND_ENDS - (isInside ? 0f : size / 2f)));
}
