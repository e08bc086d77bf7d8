namespace Kestrane.Engine;

/// <summary>A shape that rays hit and bodies touch. A trigger only reports what enters it, and stops nothing.</summary>
public sealed class Collider : Component
{
    private readonly List<Collider> inside = [];
    private OrientedBox feltBox;
    private (Matrix4x4 Place, Vector3 Size, bool IsTrigger) felt;

    /// <summary>The size of the box, which has the object in its middle.</summary>
    public Vector3 Size
    {
        get;
        set
        {
            field = value;
            Body?.HasNewForm = true;
        }
    } = Vector3.One;

    public bool IsTrigger
    {
        get;
        set
        {
            field = value;
            Body?.HasNewForm = true;
        }
    }

    /// <summary>Raised on a trigger with the collider that has entered it.</summary>
    public SceneEvent<Collider> OnEnter { get; } = new();

    internal OrientedBox Box => new(Size, Transform.WorldMatrix);

    internal Body? Body { get; private set; }

    /// <summary>Whether the collider has moved since the last check for triggers.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>Updates and returns <see cref="HasMoved"/>.</summary>
    internal bool LookAround()
    {
        HasMoved = felt.Place != Transform.WorldMatrix || felt.Size != Size || felt.IsTrigger != IsTrigger;
        if (HasMoved)
        {
            felt = (Transform.WorldMatrix, Size, IsTrigger);
            feltBox = Box;
        }

        return HasMoved;
    }

    /// <summary>True when the other collider has entered since the last check.</summary>
    internal bool Feels(Collider other)
    {
        if (!HasMoved && !other.HasMoved)
            return false;

        if (!feltBox.Overlaps(other.feltBox))
        {
            inside.Remove(other);
            return false;
        }

        if (inside.Contains(other))
            return false;

        inside.Add(other);
        return true;
    }

    internal void Forget(Collider other) => inside.Remove(other);

    /// <summary>Joins the collider to the body above it, if there is one; without a body it is an obstacle of its own.</summary>
    internal void FindBody()
    {
        if (!IsLive)
            return;

        Body = SceneObject.GetAbove<Body>();
        Body?.HasNewForm = true;
        if (Body != null)
            Host.Physics.ForgetWall(this);
    }

    public override void Enabled() => FindBody();

    public override void Disabled()
    {
        Body?.HasNewForm = true;
        Body = null;
        inside.Clear();
        felt = default;
        Host.Physics.Forget(this);
    }
}
