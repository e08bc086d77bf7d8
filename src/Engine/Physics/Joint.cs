namespace Kestrane.Engine;

/// <summary>
/// Holds a body to another one or, without one, to its place under its parent: where it was built, and where it returns when it is locked
/// again. The body turns about the origin of its object, so what shall hang needs its colliders below that.
/// </summary>
public sealed class Joint : Component
{
    private Vector3 place;
    private Quaternion turn;
    private bool hasPlace;

    public Body? To { get; set; }

    internal JointMotion[] Moves { get; } = new JointMotion[3];
    internal JointMotion[] Turns { get; } = new JointMotion[3];
    internal float MoveLimit { get; private set; }
    internal float TurnLimit { get; private set; }

    /// <summary>Grows with every change of the settings.</summary>
    internal int Version { get; private set; }

    /// <summary>Where the body belongs: in the space of <see cref="To"/>, or else of its parent.</summary>
    internal (Vector3 Position, Quaternion Rotation) Home
    {
        get
        {
            Transform? holder = Holder;
            return holder == null ? (place, turn) : (holder.ToWorld(place), Quaternion.Normalize(holder.Rotation * turn));
        }
    }

    /// <summary>The body that the joint holds.</summary>
    internal Body? Body => field ??= SceneObject.Get<Body>();

    private Transform? Holder => To?.Transform ?? Transform.Parent;

    /// <summary>Sets how the body may move along the joint's axes. The limit is how far it may go from its place, to either side.</summary>
    public void SetMove(JointMotion x, JointMotion y, JointMotion z, float limit = 0f)
    {
        bool wasLocked = IsLocked(Moves);
        (Moves[0], Moves[1], Moves[2], MoveLimit) = (x, y, z, limit);
        Version++;

        if (!wasLocked && IsLocked(Moves))
            ReturnHome();
    }

    /// <summary>
    /// Sets how the body may turn about the joint's axes. The limit, in degrees to either side, also holds for a free axis between limited
    /// ones.
    /// </summary>
    public void SetTurn(JointMotion x, JointMotion y, JointMotion z, float limit = 0f)
    {
        (Turns[0], Turns[1], Turns[2], TurnLimit) = (x, y, z, limit);
        Version++;
    }

    public override void Created()
    {
        hasPlace = true;
        Transform? holder = Holder;
        place = holder?.ToLocal(Transform.Position) ?? Transform.Position;
        turn = holder == null ? Transform.Rotation : Quaternion.Conjugate(holder.Rotation) * Transform.Rotation;
    }

    public override void Disabled() => Host.Physics.Forget(this);

    internal void ReturnHome()
    {
        // Before its first showing, the body can't have left its place.
        if (hasPlace)
            (Transform.Position, Transform.Rotation) = Home;
    }

    private static bool IsLocked(JointMotion[] motions) => Array.TrueForAll(motions, static each => each == JointMotion.Locked);
}
