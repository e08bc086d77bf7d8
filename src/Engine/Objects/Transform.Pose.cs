namespace Kestrane.Engine;

public partial class Transform
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;

    /// <summary>Null when only the rotation is known.</summary>
    private Vector3? localAngles = Vector3.Zero;

    private bool isWorldKnown;
    private Matrix4x4 world;
    private Quaternion worldRotation;
    private Vector3 worldScale;

    /// <summary>The values as they were set, without rounding, until a parent moves.</summary>
    private Vector3? worldPosition;
    private Vector3? worldAngles;

    public Vector3 Position
    {
        get
        {
            BeforeRead();
            return worldPosition ?? WorldMatrix.Translation;
        }
        set
        {
            if (Parent == null)
            {
                LocalPosition = value;
                return;
            }

            // What is still to be laid out must not undo this afterwards.
            BeforeRead();
            SetLocalPosition(Parent.ToLocal(value));
            worldPosition = value;
            Moved();
        }
    }

    public Vector3 LocalPosition
    {
        get
        {
            BeforeRead();
            return localPosition;
        }
        set
        {
            BeforeRead();
            SetLocalPosition(value);
            Moved();
        }
    }

    public Quaternion Rotation
    {
        get
        {
            RefreshWorld();
            return worldRotation;
        }
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set => SetLocalRotation(value, angles: null);
    }

    public Vector3 Angles
    {
        get => worldAngles ?? (Parent == null ? LocalAngles : Turns.ToAngles(Rotation));
        set
        {
            if (Parent == null)
            {
                LocalAngles = value;
                return;
            }

            Rotation = Turns.FromAngles(value);
            worldAngles = value;
        }
    }

    public Vector3 LocalAngles
    {
        get => localAngles ??= Turns.ToAngles(localRotation);
        set => SetLocalRotation(Turns.FromAngles(value), value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            ForgetWorld();
        }
    }

    public Vector3 WorldScale
    {
        get
        {
            RefreshWorld();
            return worldScale;
        }
    }

    /// <summary>Where the object is seen, in pixels from the lower left of the window.</summary>
    public Vector2 WindowPoint => FindWindowPoint();

    /// <summary>From its own space into the world.</summary>
    internal ref readonly Matrix4x4 WorldMatrix
    {
        get
        {
            RefreshWorld();
            return ref world;
        }
    }

    /// <summary>Turns the object further by so many degrees, about its own axes.</summary>
    public void Turn(Vector3 angles) => LocalRotation = Quaternion.Normalize(localRotation * Turns.FromAngles(angles));

    /// <summary>Turns z towards the target.</summary>
    public void LookAt(Vector3 target)
    {
        Vector3 way = target - Position;
        if (way != Vector3.Zero)
            Angles = Turns.Towards(way);
    }

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);

    public Vector3 ToLocal(Vector3 world)
    {
        if (Matrix4x4.Invert(WorldMatrix, out Matrix4x4 toLocal))
            return Vector3.Transform(world, toLocal);

        // The object or a parent is scaled to nothing, such as a popup that is about to grow in: there every place is the same.
        return Vector3.Zero;
    }

    /// <summary>Sets the position for a layout, without a call of <see cref="Moved"/>.</summary>
    private protected void Place(Vector3 position)
    {
        if (position != localPosition)
            SetLocalPosition(position);
    }

    private void SetLocalPosition(Vector3 position)
    {
        localPosition = position;
        worldPosition = null;
        ForgetWorld();
    }

    /// <summary>Where the camera sees the object. Rectangles on a canvas over the window override this.</summary>
    private protected virtual Vector2 FindWindowPoint() => Host.Canvases.FindCamera()?.ToWindow(Position) ?? Vector2.Zero;

    /// <summary>Called before a value is read that depends on the place. A rectangle first lays out what has changed.</summary>
    private protected virtual void BeforeRead() { }

    /// <summary>Called when the position was set from outside.</summary>
    private protected virtual void Moved() { }

    private void SetLocalRotation(Quaternion rotation, Vector3? angles)
    {
        localRotation = rotation;
        localAngles = angles;
        worldAngles = null;
        ForgetWorld();
    }

    private void RefreshWorld()
    {
        BeforeRead();
        if (isWorldKnown)
            return;

        world = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        world.Translation = localPosition;
        worldRotation = localRotation;
        worldScale = localScale;
        if (Parent != null)
        {
            world *= Parent.WorldMatrix;
            worldRotation = Parent.worldRotation * localRotation;
            worldScale = Parent.worldScale * localScale;
            if (worldPosition is { } exact)
                world.Translation = exact;
        }

        isWorldKnown = true;
    }

    /// <summary>Marks the world's values as outdated, here and below.</summary>
    private void ForgetWorld()
    {
        // Below an outdated object, all are outdated already.
        if (!isWorldKnown)
            return;

        isWorldKnown = false;
        foreach (Transform child in ChildSpan)
            child.ParentMoved();
    }

    private void ParentMoved()
    {
        worldPosition = null;
        worldAngles = null;
        ForgetWorld();
    }

    private Pose GetWorldPose()
    {
        RefreshWorld();
        return new Pose(Position, worldRotation, worldScale);
    }

    private void SetWorldPose(Pose pose)
    {
        Position = pose.Position;
        Rotation = pose.Rotation;

        Vector3 above = Parent?.WorldScale ?? Vector3.One;
        LocalScale = new Vector3(
            above.X == 0f ? localScale.X : pose.Scale.X / above.X,
            above.Y == 0f ? localScale.Y : pose.Scale.Y / above.Y,
            above.Z == 0f ? localScale.Z : pose.Scale.Z / above.Z);
    }

    private readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale);
}
