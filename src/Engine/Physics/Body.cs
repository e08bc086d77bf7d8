namespace Kestrane.Engine;

/// <summary>
/// An object that falls, bumps and can be pushed; it doesn't follow its parent. A kinematic one stands still, and goes only
/// where its transform or its parent is put. Its form is that of the colliders on it and below it.
/// </summary>
public sealed class Body : Component
{
    /// <summary>How long a push lasts, whatever the frame rate.</summary>
    private const float PUSH_SECONDS = 0.02f;

    public float Mass { get; set; } = 1f;
    public bool IsKinematic { get; set; }

    /// <summary>Its counterpart in the simulation, while there is one.</summary>
    internal SimulatedBody? Simulated { get; set; }

    /// <summary>What has pushed it since the last step.</summary>
    internal List<(Vector3 Impulse, Vector3 Point)> Pushes { get; } = [];

    /// <summary>Its colliders have changed since the last step.</summary>
    internal bool HasNewForm { get; set; }

    /// <summary>What it hangs from.</summary>
    internal Joint? Joint => field ??= SceneObject.Get<Joint>();

    /// <summary>For one step of the simulation, at a point in the world.</summary>
    public void Push(Vector3 force, Vector3 point) => Pushes.Add((force * PUSH_SECONDS, point));

    /// <summary>Thrown away from a centre, weaker towards the radius.</summary>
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
