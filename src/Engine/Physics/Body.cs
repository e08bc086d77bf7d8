namespace Kestrane.Engine;

/// <summary>
/// Lets an object fall, bump and be pushed; the object doesn't follow its parent. While kinematic, it stands still, and only goes where its
/// transform or its parent is put. Its shape is that of the colliders on it and below it.
/// </summary>
public sealed class Body : Component
{
    /// <summary>How long a push lasts, whatever the frame rate.</summary>
    private const float PUSH_SECONDS = 0.02f;

    public float Mass { get; set; } = 1f;
    public bool IsKinematic { get; set; }

    /// <summary>The body's counterpart in the simulation, while there is one.</summary>
    internal SimulatedBody? Simulated { get; set; }

    /// <summary>The pushes since the last step.</summary>
    internal List<(Vector3 Impulse, Vector3 Point)> Pushes { get; } = [];

    /// <summary>The body's colliders have changed since the last step.</summary>
    internal bool HasNewForm { get; set; }

    /// <summary>The joint by which the body hangs, if it has one.</summary>
    internal Joint? Joint => field ??= SceneObject.Get<Joint>();

    /// <summary>Applies a force for one step of the simulation, at a point in the world.</summary>
    public void Push(Vector3 force, Vector3 point) => Pushes.Add((force * PUSH_SECONDS, point));

    /// <summary>Pushes the body away from a centre, more weakly towards the radius.</summary>
    public void Blast(float force, Vector3 center, float radius)
    {
        Vector3 point = Transform.Position;
        float distance = Vector3.Distance(center, point);
        foreach (Collider each in SceneObject.GetAllBelow<Collider>())
            if (each.Box.Nearest(center) is var near && Vector3.Distance(center, near) < distance)
                (point, distance) = (near, Vector3.Distance(center, near));

        Vector3 away = Transform.Position - center;
        if (distance < radius)
            Push((away == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(away)) * (force * (1f - distance / radius)), point);
    }

    public override void Enabled()
    {
        foreach (Collider each in SceneObject.GetAllBelow<Collider>())
            each.FindBody();
    }

    public override void Disabled()
    {
        Pushes.Clear();
        Host.Physics.Forget(this);
    }
}
