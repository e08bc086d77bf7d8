using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Kestrane.Engine;

/// <summary>What keeps a body where its joint wants it.</summary>
internal sealed class SimulatedJoint(Joint joint)
{
    private readonly List<Constraint> constraints = [];
    private int version = -1;

    /// <summary>Stands at the joint's place where the joint holds to no other body.</summary>
    private RigidBody? anchor;

    public void Prepare(Jitter2.World world, SimulatedBody held, float seconds)
    {
        (Vector3 place, Quaternion turn) = joint.Home;
        if (version != joint.Version)
        {
            Open(world);
            Close(world, held, place, turn);
        }
        else if (anchor != null && !SimulatedBody.Lead(anchor, place, turn, seconds) && constraints.Count > 0)
        {
            joint.ReturnHome();
            held.Put();
        }
    }

    /// <summary>Lets the body go, until the next step holds it again.</summary>
    public void Open(Jitter2.World world)
    {
        foreach (Constraint each in constraints)
            world.Remove(each);

        constraints.Clear();
        version = -1;
    }

    public void Remove(Jitter2.World world)
    {
        Open(world);
        if (anchor != null)
            world.Remove(anchor);
    }

    /// <summary>Fixes the constraints with the body at its proper place, because the simulation keeps the poses of that moment.</summary>
    private void Close(Jitter2.World world, SimulatedBody held, Vector3 place, Quaternion turn)
    {
        void Hold(RigidBody holder) => held.Pose(place, turn, () =>
        {
            HoldPlace(world, holder, held.Rigid, place, turn);
            HoldTurn(world, holder, held.Rigid, turn);
            version = joint.Version;
        });

        if (joint.To == null)
        {
            anchor ??= CreateAnchor(world);
            SimulatedBody.Place(anchor, place, turn);
            Hold(anchor);
        }
        else if (joint.To.Simulated is { } holder)
            holder.Pose(joint.To.Transform.Position, joint.To.Transform.Rotation, () => Hold(holder.Rigid));
    }

    private static RigidBody CreateAnchor(Jitter2.World world)
    {
        RigidBody rigid = world.CreateRigidBody();
        rigid.MotionType = MotionType.Kinematic;
        return rigid;
    }

    private void HoldPlace(Jitter2.World world, RigidBody holder, RigidBody held, Vector3 place, Quaternion turn)
    {
        if (Array.TrueForAll(joint.Moves, static each => each == JointMotion.Locked))
        {
            Add<BallSocket>(world, holder, held).Initialize(place);
            return;
        }

        for (int i = 0; i < joint.Moves.Length; i++)
        {
            float limit = joint.Moves[i] == JointMotion.Limited ? joint.MoveLimit : 0f;
            if (joint.Moves[i] != JointMotion.Free)
                Add<PointOnPlane>(world, holder, held).Initialize(Axis(i, turn), place, place, new LinearLimit(-limit, limit));
        }
    }

    private void HoldTurn(Jitter2.World world, RigidBody holder, RigidBody held, Quaternion turn)
    {
        int locked = joint.Turns.Count(static each => each == JointMotion.Locked);
        int limited = joint.Turns.Count(static each => each == JointMotion.Limited);
        var limits = AngularLimit.FromDegree(-joint.TurnLimit, joint.TurnLimit);

        if (locked == 3)
            Add<FixedAngle>(world, holder, held).Initialize();
        else if (locked == 2)
        {
            int hinge = Array.FindIndex(joint.Turns, static each => each != JointMotion.Locked);
            Add<HingeAngle>(world, holder, held).Initialize(Axis(hinge, turn), limited == 1 ? limits : AngularLimit.Full);
        }
        else if (locked + limited > 0)
        {
            // One axis is turned about, and leans in a cone as far as the other two let it.
            JointMotion special = locked == 1 ? JointMotion.Locked : limited == 2 ? JointMotion.Free : JointMotion.Limited;
            int axis = limited == 3 ? 1 : Array.IndexOf(joint.Turns, special);
            if (special == JointMotion.Locked)
                Add<TwistAngle>(world, holder, held).Initialize(Axis(axis, turn), Axis(axis, turn));
            else if (special == JointMotion.Limited)
                Add<TwistAngle>(world, holder, held).Initialize(Axis(axis, turn), Axis(axis, turn), limits);

            if (limited > 1 || limited == 1 && special == JointMotion.Locked)
                Add<ConeLimit>(world, holder, held).Initialize(Axis(axis, turn), AngularLimit.FromDegree(0f, joint.TurnLimit));
        }
    }

    private T Add<T>(Jitter2.World world, RigidBody holder, RigidBody held) where T : Constraint, new()
    {
        T constraint = world.CreateConstraint<T>(holder, held);
        constraints.Add(constraint);
        return constraint;
    }

    private static JVector Axis(int index, Quaternion turn)
        => Vector3.Transform(index switch { 0 => Vector3.UnitX, 1 => Vector3.UnitY, _ => Vector3.UnitZ }, turn);
}
