namespace Kestrane.Engine;

/// <summary>A single particle. Positions are in the world, or on the canvas if its <see cref="Particles"/> are on one.</summary>
internal struct Particle
{
    private const float FADE_SHARE = 0.3f;

    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>The rotation in the plane of the picture, in radians.</summary>
    public float Angle;
    public float Spin;
    public float Size;
    public float Age;
    public float Lifetime;
    public Color Color;

    /// <summary>Fades out over the last <see cref="FADE_SHARE"/> of the particle's life.</summary>
    public readonly float Opacity => Math.Min((1f - Age / Lifetime) / FADE_SHARE, 1f);
}
