namespace Kestrane.Engine;

/// <summary>How something gets from 0 to 1. It may overshoot on the way.</summary>
public sealed class Curve
{
    public static Curve Linear { get; }
    public static Curve Smooth { get; }
    public static Curve InSine { get; }
    public static Curve InQuad { get; }
    public static Curve OutQuad { get; }
    public static Curve InOutCubic { get; }
    public static Curve InQuint { get; }
    public static Curve OutBack { get; }
    public static Curve OutBounce { get; }

    /// <summary>A smooth line through the points, straight between only two, flat before the first and after the last.</summary>
    public Curve(params (float Time, float Value)[] points) { }
    public float At(float time) => throw null!;
}
