namespace Kestrane.Engine;

/// <summary>One of the many. Places are in the world, or on the canvas that <see cref="Particles"/> stand on.</summary>
internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>In the plane of the picture, in radians.</summary>
    public float Angle;
    public float Spin;
    public float Size;
    public float Age;
    public float Lifetime;
    public Color Color;
}
