namespace Kestrane.Ombrix;

/// <summary>Camera effects for what happens in the world.</summary>
internal sealed class CameraFeel : Component
{
    private const float CLOSER_SECONDS = 1.1f;
    private const float SHAKE_SECONDS = 0.35f;

    private static readonly Curve closer = new((0f, 0f), (0.18f, 1f), (0.45f, 0.8f), (1f, 0f));

    [SceneData] internal Camera camera = null!;

    public readonly SceneEvent<float> OnShake = new();

    private Tween? shaking, coming;

    /// <param name="strength">In degrees.</param>
    public void Shake(float strength)
    {
        shaking?.Stop();
        shaking = this.Animate(SHAKE_SECONDS, t =>
        {
            float left = strength * (1f - t);
            camera.Sway = new Vector3(left * MathF.Sin(t * 26f), 0f, 0.6f * left * MathF.Sin(t * 19f));
        }, Curve.Linear);
        OnShake.Raise(strength);
    }

    /// <summary>Moves the camera closer, and back again.</summary>
    /// <param name="way">The distance in metres.</param>
    public void ComeCloser(float way)
    {
        coming?.Stop();
        coming = this.Animate(CLOSER_SECONDS, t => camera.Closeness = way * t, closer);
    }
}
