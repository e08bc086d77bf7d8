namespace Kestrane.Engine;

/// <summary>
/// An object that falls, bumps and can be pushed; it doesn't follow its parent. A kinematic one stands still, and goes only
/// where its transform or its parent is put.
/// </summary>
public sealed class Body : Component
{
    public float Mass { get; set; }
    public bool IsKinematic { get; set; }

    /// <summary>For one step of the simulation, at a point in the world.</summary>
    public void Push(Vector3 force, Vector3 point) { }

    /// <summary>Thrown away from a centre, weaker towards the radius.</summary>
    public void Blast(float force, Vector3 center, float radius) { }
}
