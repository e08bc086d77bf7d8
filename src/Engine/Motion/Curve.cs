namespace Kestrane.Engine;

/// <summary>How something gets from 0 to 1. It may overshoot on the way.</summary>
public sealed class Curve
{
    /// <summary>How far <see cref="OutBack"/> shoots over: a tenth.</summary>
    private const float BACK = 1.70158f;

    private readonly Func<float, float>? formula;
    private readonly (float Time, float Value)[] points = [];
    private readonly float[] slopes = [];

    public static Curve Linear { get; } = new(t => t);
    public static Curve Smooth { get; } = new(t => t * t * (3f - 2f * t));
    public static Curve InSine { get; } = new(t => 1f - MathF.Cos(t * MathF.PI / 2f));
    public static Curve InQuad { get; } = new(t => t * t);
    public static Curve OutQuad { get; } = new(t => t * (2f - t));
    public static Curve InOutCubic { get; } = new(t => t < 0.5f ? 4f * t * t * t : 1f - 4f * (1f - t) * (1f - t) * (1f - t));
    public static Curve InQuint { get; } = new(t => t * t * t * t * t);
    public static Curve OutBack { get; } = new(t => 1f + (t - 1f) * (t - 1f) * ((BACK + 1f) * (t - 1f) + BACK));
    public static Curve OutBounce { get; } = new(Bounce);

    /// <summary>
    /// A smooth line through the points, straight between only two, flat before the first and after the last. It turns only
    /// at points, so it never goes higher than the highest.
    /// </summary>
    public Curve(params (float Time, float Value)[] points)
    {
        if (points.Length == 0)
            throw new ArgumentException("A curve needs a point", nameof(points));

        for (int i = 1; i < points.Length; i++)
            if (points[i].Time < points[i - 1].Time)
                throw new ArgumentException("The points of a curve follow each other in time", nameof(points));

        this.points = points;
        slopes = Slopes(points);
    }

    private Curve(Func<float, float> formula) => this.formula = formula;

    public float At(float time)
    {
        if (formula != null)
            return time <= 0f ? 0f : time < 1f ? formula(time) : 1f;

        int next = 0;
        while (next < points.Length && points[next].Time <= time)
            next++;

        if (next == 0)
            return points[0].Value;

        if (next == points.Length)
            return points[^1].Value;

        (float startTime, float start) = points[next - 1];
        (float endTime, float end) = points[next];
        float width = endTime - startTime;
        float t = (time - startTime) / width;
        float left = 1f - t;

        return left * left * ((1f + 2f * t) * start + t * width * slopes[next - 1])
            + t * t * ((1f + 2f * left) * end - left * width * slopes[next]);
    }

    /// <summary>The harmonic mean of both sides keeps the line between its points; where they turn, it is level.</summary>
    private static float[] Slopes((float Time, float Value)[] points)
    {
        var slopes = new float[points.Length];
        if (points.Length < 2)
            return slopes;

        float Width(int i) => points[i + 1].Time - points[i].Time;
        float Rise(int i) => Width(i) > 0f ? (points[i + 1].Value - points[i].Value) / Width(i) : 0f;

        int last = points.Length - 1;
        for (int i = 1; i < last; i++)
        {
            float before = Rise(i - 1), after = Rise(i);
            if (before * after > 0f)
            {
                float weightBefore = 2f * Width(i) + Width(i - 1), weightAfter = Width(i) + 2f * Width(i - 1);
                slopes[i] = (weightBefore + weightAfter) / (weightBefore / before + weightAfter / after);
            }
        }

        slopes[0] = last == 1 ? Rise(0) : End(Rise(0), slopes[1]);
        slopes[last] = last == 1 ? Rise(0) : End(Rise(last - 1), slopes[last - 1]);
        return slopes;
    }

    /// <summary>A parabola towards the neighbour, as long as it doesn't turn on the way.</summary>
    private static float End(float rise, float neighbour)
    {
        float slope = 1.5f * rise - 0.5f * neighbour;
        return slope * rise > 0f ? slope : 0f;
    }

    private static float Bounce(float t)
    {
        const float HEIGHT = 7.5625f, WIDTH = 2.75f;

        if (t < 1f / WIDTH)
            return HEIGHT * t * t;

        (float middle, float floor) = t switch
        {
            < 2f / WIDTH => (1.5f / WIDTH, 0.75f),
            < 2.5f / WIDTH => (2.25f / WIDTH, 0.9375f),
            _ => (2.625f / WIDTH, 0.984375f),
        };
        return HEIGHT * (t - middle) * (t - middle) + floor;
    }
}
