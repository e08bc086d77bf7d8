namespace Kestrane.Engine;

/// <summary>
/// Where an object is, and what is below it. x leads right, y up and z forward. Angles are degrees, turned about z, then x,
/// then y; with 90 about y it faces along x. Positions and angles read back exactly as they were set.
/// </summary>
public class Transform : Component
{
    public Transform? Parent { get; }
    public IReadOnlyList<Transform> Children { get; }
    public void SetParent(Transform? parent, bool keepWorldPose = true) { }

    /// <summary>The place among its siblings; too high a number means the last. On a canvas later ones lie on top.</summary>
    public int SiblingIndex { get; set; }

    public Vector3 Position { get; set; }
    public Vector3 LocalPosition { get; set; }
    public Quaternion Rotation { get; set; }
    public Quaternion LocalRotation { get; set; }
    public Vector3 Angles { get; set; }
    public Vector3 LocalAngles { get; set; }
    public Vector3 LocalScale { get; set; }
    public Vector3 WorldScale { get; }

    /// <summary>Turns it further by so many degrees, about its own axes.</summary>
    public void Turn(Vector3 angles) { }

    /// <summary>Turns z towards the target.</summary>
    public void LookAt(Vector3 target) { }
    public Vector3 ToWorld(Vector3 local) => throw null!;
    public Vector3 ToLocal(Vector3 world) => throw null!;

    /// <summary>Where it is seen, in pixels from the lower left of the window.</summary>
    public Vector2 WindowPoint { get; }

    /// <summary>The first child of that name, hidden ones included.</summary>
    public Transform? Find(string name) => throw null!;

    /// <summary>The same as <see cref="Children"/>, to read within one step without a copy.</summary>
    internal ReadOnlySpan<Transform> ChildSpan => throw null!;

    /// <summary>From its own space into the world.</summary>
    internal ref readonly Matrix4x4 WorldMatrix => throw null!;

    /// <summary>Something is about to be read that depends on the place. A rectangle lays out first what has changed.</summary>
    private protected virtual void BeforeRead() { }

    /// <summary>Its local position was set from outside.</summary>
    private protected virtual void Moved() { }

    /// <summary>A child came, went, was shown or hidden, or changed its place in the order.</summary>
    private protected virtual void ChildrenChanged() { }

    /// <summary>It has another parent now.</summary>
    private protected virtual void ParentChanged() { }
}
