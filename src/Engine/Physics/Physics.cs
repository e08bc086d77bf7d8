namespace Kestrane.Engine;

/// <summary>Rays, triggers, and bodies that fall and bump.</summary>
public sealed class Physics : IDisposable
{
    private readonly GameHost host;
    private readonly Simulation simulation = new();
    private readonly List<(Collider Trigger, Collider Other)> entered = [];

    internal Physics(GameHost host) => this.host = host;

    /// <summary>
    /// The nearest collider on one of the layers, or on any layer if none is named, at the current positions. Triggers, and colliders in which the
    /// ray starts, are ignored.
    /// </summary>
    public RayHit? Cast(Vector3 origin, Vector3 direction, float length, params ReadOnlySpan<string> layers)
    {
        Vector3 way = Vector3.Normalize(direction);
        Collider? nearest = null;
        List<Collider> colliders = host.ActiveComponents<Collider>();
        for (int i = 0; i < colliders.Count; i++)
        {
            Collider each = colliders[i];
            if (each.IsTrigger || !layers.IsEmpty && !layers.Contains(each.SceneObject.Layer))
                continue;

            if (each.Box.Enter(origin, way) is { } distance && distance <= length)
            {
                nearest = each;
                length = distance;
            }
        }

        return nearest == null ? null : new RayHit(nearest, origin + length * way);
    }

    /// <summary>Runs once a frame, after the updates.</summary>
    internal void Step(float gameSeconds)
    {
        List<Collider> colliders = host.ActiveComponents<Collider>();
        simulation.Step(gameSeconds, host.ActiveComponents<Body>(), colliders, host.ActiveComponents<Joint>());
        FeelTriggers(colliders);
    }

    internal void Forget(Collider collider)
    {
        ForgetWall(collider);
        foreach (Collider other in host.ActiveComponents<Collider>())
            other.Forget(collider);
    }

    internal void ForgetWall(Collider collider) => simulation.Forget(collider);
    internal void Forget(Body body) => simulation.Forget(body);
    internal void Forget(Joint joint) => simulation.Forget(joint);

    public void Dispose() => simulation.Dispose();

    private void FeelTriggers(List<Collider> colliders)
    {
        bool hasAnyMoved = false;
        foreach (Collider each in colliders)
            hasAnyMoved |= each.LookAround();

        if (!hasAnyMoved)
            return;

        foreach (Collider trigger in colliders)
            if (trigger.IsTrigger)
                foreach (Collider other in colliders)
                    if (other != trigger && trigger.Feels(other))
                        entered.Add((trigger, other));

        // Raised after the loop, because listeners may hide, move and destroy colliders.
        foreach ((Collider trigger, Collider other) in entered)
            if (trigger.Exists() && other.Exists())
                trigger.OnEnter.Raise(other);

        entered.Clear();
    }
}
