namespace Kestrane.Engine;

/// <summary>Rays, triggers, and bodies that fall and bump.</summary>
public sealed class Physics : IDisposable
{
    private readonly GameHost host;

    internal Physics(GameHost host) => this.host = host;

    /// <summary>
    /// The nearest collider on one of the layers; on any layer if none is named. Each is where its transform is now.
    /// </summary>
    public RayHit? Cast(Vector3 origin, Vector3 direction, float length, params string[] layers) => throw null!;

    /// <summary>Once a frame, after the updates.</summary>
    internal void Step(float gameSeconds) { }

    public void Dispose() { }
}
