namespace Kestrane.Engine;

/// <summary>What rays hit and bodies touch. A trigger is only felt, and lets everything through.</summary>
public sealed class Collider : Component
{
    private readonly List<Collider> inside = [];
    private OrientedBox feltBox;
    private (Matrix4x4 Place, Vector3 Size, bool IsTrigger) felt;

    /// <summary>A box of that size, with the object in its middle.</summary>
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

    /// <summary>Raised on a trigger with the other collider when that comes in.</summary>
    public SceneEvent<Collider> OnEnter { get; } = new();

    internal OrientedBox Box => new(Size, Transform.WorldMatrix);

    /// <summary>The body that it is a part of.</summary>
    internal Body? Body { get; private set; }

    /// <summary>Since the last look for what came into triggers.</summary>
    internal bool HasMoved { get; private set; }

    /// <summary>Finds out whether it <see cref="HasMoved"/>.</summary>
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

    /// <summary>True when the other one has come in since the last look.</summary>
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

    /// <summary>It stands for itself no longer when a body comes to it.</summary>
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
