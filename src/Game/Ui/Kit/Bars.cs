namespace Kestrane.Ombrix;

/// <summary>Progress bars that fill from the left.</summary>
internal static class Bars
{
    public const float HEIGHT = 64f;
    public const float RIM = 8f;

    /// <summary>The smallest width at which both ends of the filling are still round.</summary>
    public const float ROUND_ENDS = 48f;

    /// <param name="start">Space that other elements cover at both ends of the bar, where progress wouldn't be visible.</param>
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

    /// <summary>Places elements of the given size along the bar, so that the filling reaches each at its share.</summary>
    /// <param name="isInside">Keeps the last element inside the bar.</param>
    public static Rect Stops(this fillAnimation bar, float size, bool isInside) =>
        bar.rect!.Parent!.Area().Fill(new(Left: ROUND_ENDS, Right: -ROUND_ENDS - (isInside ? 0f : size / 2f)));
}
