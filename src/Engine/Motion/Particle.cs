namespace Kestrane.Engine;

/// <summary>One of the many. Places are in the world, or on the canvas where <see cref="Particles"/> fly.</summary>
internal struct Particle
{
    private const float FADE_SHARE = 0.3f;

    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>In the plane of the picture, in radians.</summary>
    public float Angle;
    public float Spin;
    public float Size;
    public float Age;
    public float Lifetime;
    public Color Color;

    /// <summary>It goes as softly as a soap bubble, not with a jerk.</summary>
    public readonly float Opacity => Math.Min((1f - Age / Lifetime) / FADE_SHARE, 1f);
}
