using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Kestrane.Engine;

/// <summary>A body's counterpart in the simulation, where places are those of the middle of its weight.</summary>
internal sealed class SimulatedBody
{
    /// <summary>The simulation has no thinner boxes.</summary>
    private const float MIN_SIZE = 0.01f;

    /// <summary>A body that goes further than this in one frame was put there, and drags nothing along.</summary>
    private const float MAX_LEAD = 2f;

    private readonly Body body;
    private Vector3 middle;
    private Vector3 shownPlace;
    private Quaternion shownTurn;

    public SimulatedBody(Body body, RigidBody rigid)
    {
        this.body = body;
        Rigid = rigid;
        Rigid.Tag = body;
        Rigid.MotionType = MotionTypeNow;
        body.HasNewForm = true;
    }

    public RigidBody Rigid { get; }

    private Transform Transform => body.Transform;
    private Vector3 Middle => Transform.Position + Vector3.Transform(middle, Transform.Rotation);
    private MotionType MotionTypeNow => body.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;

    public static Vector3 SizeOf(Collider collider) => Vector3.Max(2f * collider.Box.Half, new Vector3(MIN_SIZE));

    /// <summary>Takes over what has happened to the body since the last step.</summary>
    public void Prepare(float seconds)
    {
        if (body.HasNewForm)
            TakeForm();

        if (Rigid.MotionType != MotionTypeNow)
        {
            Rigid.MotionType = MotionTypeNow;
            Put();
        }
        else if (body.IsKinematic)
            Lead(Rigid, Middle, Transform.Rotation, seconds);

        // Only the local pose tells whether the object was moved, because its parent may have moved.
        else if (Transform.LocalPosition != shownPlace || Transform.LocalRotation != shownTurn)
            Put();

        foreach ((Vector3 impulse, Vector3 point) in body.Pushes)
            if (!body.IsKinematic)
                Rigid.ApplyImpulse(impulse, point);

        body.Pushes.Clear();
    }

    /// <summary>Moves the object to where the body will be after so many seconds more.</summary>
    public void Show(float seconds)
    {
        if (!body.IsKinematic)
        {
            Rigid.PredictPose(seconds, out JVector position, out JQuaternion turn);
            Transform.Rotation = turn;
            Transform.Position = (Vector3)position - Vector3.Transform(middle, turn);
        }

        shownPlace = Transform.LocalPosition;
        shownTurn = Transform.LocalRotation;
    }

    /// <summary>Runs something with the body at another place, and brings it back.</summary>
    public void Pose(Vector3 position, Quaternion turn, Action happening)
    {
        (JVector place, JQuaternion orientation) = (Rigid.Position, Rigid.Orientation);
        Rigid.Orientation = turn;
        Rigid.Position = position + Vector3.Transform(middle, turn);
        happening();
        (Rigid.Position, Rigid.Orientation) = (place, orientation);
    }

    /// <summary>Puts the body where its object is, at rest.</summary>
    public void Put() => Place(Rigid, Middle, Transform.Rotation);

    /// <summary>Lets a kinematic body arrive there after so many seconds. False if the way was too far; then the body is there at once.</summary>
    public static bool Lead(RigidBody rigid, Vector3 position, Quaternion rotation, float seconds)
    {
        Vector3 way = position - (Vector3)rigid.Position;
        if (way.Length() > MAX_LEAD)
        {
            Place(rigid, position, rotation);
            return false;
        }

        if (seconds <= 0f)
            return true;

        Quaternion turn = rotation * Quaternion.Conjugate(rigid.Orientation);
        if (turn.W < 0f)
            turn = -turn;

        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        rigid.Velocity = way / seconds;
        float speed = 2f * MathF.Atan2(sine, turn.W) / seconds;
        rigid.AngularVelocity = sine > 0f ? axis * (speed / sine) : Vector3.Zero;
        return true;
    }

    /// <summary>Moves the body there at once, and leaves it at rest.</summary>
    public static void Place(RigidBody rigid, Vector3 position, Quaternion rotation)
    {
        rigid.Position = position;
        rigid.Orientation = rotation;
        rigid.Velocity = JVector.Zero;
        rigid.AngularVelocity = JVector.Zero;
    }

    private void TakeForm()
    {
        body.HasNewForm = false;
        Quaternion toBody = Quaternion.Conjugate(Transform.Rotation);
        var parts = new List<(Vector3 Place, Vector3 Size, Quaternion Turn)>();
        foreach (Collider each in body.SceneObject.GetAllBelow<Collider>())
            if (each.Body == body && !each.IsTrigger)
            {
                Vector3 place = Vector3.Transform(each.Transform.Position - Transform.Position, toBody);
                parts.Add((place, SizeOf(each), toBody * each.Transform.Rotation));
            }

        static float Volume(Vector3 size) => size.X * size.Y * size.Z;
        float volume = parts.Sum(static part => Volume(part.Size));
        middle = Vector3.Zero;
        foreach ((Vector3 place, Vector3 size, _) in parts)
            middle += place * (Volume(size) / volume);

        Rigid.ClearShapes(MassInertiaUpdateMode.Preserve);
        foreach ((Vector3 place, Vector3 size, Quaternion turn) in parts)
            Rigid.AddShape(
                new TransformedShape(new BoxShape(size), place - middle, JMatrix.CreateFromQuaternion(turn)),
                MassInertiaUpdateMode.Preserve);

        Rigid.SetMassInertia(body.Mass);
        Rigid.Position = Middle;
        Rigid.Orientation = Transform.Rotation;
    }
}
