using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Kestrane.Engine;

/// <summary>
/// The physics world: bodies that fall and collide, and the colliders they fall on. While there is no body, the world is empty and
/// costs nothing.
/// </summary>
internal sealed class Simulation : IBroadPhaseFilter, IDisposable
{
    private const float STEP_SECONDS = 1f / 120f;

    private readonly Dictionary<Collider, Wall> walls = [];
    private readonly Dictionary<Joint, SimulatedJoint> joints = [];
    private readonly List<Body> living = [];
    private Jitter2.World? world;

    /// <summary>Game time that the fixed steps haven't covered yet.</summary>
    private float rest;

    /// <summary>Runs a small simulation once, on any thread. The first one of a process takes long enough to be noticed in a frame.</summary>
    public static void WarmUp()
    {
        using var world = new Jitter2.World();
        RigidBody ground = world.CreateRigidBody(), piece = world.CreateRigidBody();
        ground.AddShape(new BoxShape(1f));
        ground.MotionType = MotionType.Static;
        piece.AddShape(new BoxShape(1f));
        piece.Position = 1.01f * Vector3.UnitY;
        for (int i = 0; i < 60; i++)
            world.Step(STEP_SECONDS, multiThread: false);
    }

    public void Step(float seconds, List<Body> bodies, List<Collider> colliders, List<Joint> links)
    {
        if (!bodies.Exists(static body => !body.IsKinematic))
        {
            Clear();
            return;
        }

        world ??= new Jitter2.World { BroadPhaseFilter = this };
        rest += seconds;
        int steps = (int)(rest / STEP_SECONDS + 0.01f);
        rest = Math.Max(rest - steps * STEP_SECONDS, 0f);

        foreach (Body body in bodies)
        {
            if (body.Simulated == null)
            {
                body.Simulated = new SimulatedBody(body, world.CreateRigidBody());
                living.Add(body);
            }

            body.Simulated.Prepare(steps * STEP_SECONDS);
        }

        foreach (Collider collider in colliders)
            if (collider.Body == null)
                PutWall(world, collider);

        foreach (Joint link in links)
            if (link.Body is { Simulated: { } held })
                LinkOf(link).Prepare(world, held, steps * STEP_SECONDS);

        for (int i = 0; i < steps; i++)
            world.Step(STEP_SECONDS, multiThread: false);

        foreach (Body body in bodies)
            body.Simulated!.Show(rest);
    }

    public void Forget(Collider collider)
    {
        if (walls.Remove(collider, out Wall? wall))
            world!.Remove(wall.Rigid);
    }

    public void Forget(Body body)
    {
        if (body.Simulated == null)
            return;

        foreach ((Joint joint, SimulatedJoint link) in joints)
            if (joint.Body == body || joint.To == body)
                link.Open(world!);

        living.Remove(body);
        world!.Remove(body.Simulated.Rigid);
        body.Simulated = null;
    }

    public void Forget(Joint joint)
    {
        if (joints.Remove(joint, out SimulatedJoint? link))
            link.Remove(world!);
    }

    /// <summary>Lets bodies overlap that are joined to each other.</summary>
    public bool Filter(IDynamicTreeProxy first, IDynamicTreeProxy second)
        => first is not RigidBodyShape { RigidBody.Tag: Body one } || second is not RigidBodyShape { RigidBody.Tag: Body other }
            || !IsJoined(one, other) && !IsJoined(other, one);

    public void Dispose()
    {
        Clear();
        world?.Dispose();
    }

    private static bool IsJoined(Body body, Body to) => body.Joint?.To == to;

    private void Clear()
    {
        if (living.Count == 0)
            return;

        foreach (Body body in living)
            body.Simulated = null;

        living.Clear();
        walls.Clear();
        joints.Clear();
        world!.Clear();
        rest = 0f;
    }

    private void PutWall(Jitter2.World world, Collider collider)
    {
        if (collider.IsTrigger)
        {
            Forget(collider);
            return;
        }

        if (!walls.TryGetValue(collider, out Wall? wall))
        {
            RigidBody rigid = world.CreateRigidBody();
            rigid.MotionType = MotionType.Static;
            walls.Add(collider, wall = new Wall(rigid));
        }

        wall.Put(collider);
    }

    private SimulatedJoint LinkOf(Joint joint)
    {
        if (!joints.TryGetValue(joint, out SimulatedJoint? link))
            joints.Add(joint, link = new SimulatedJoint(joint));

        return link;
    }
}
