namespace Kestrane.Engine;

/// <summary>
/// Where an object is, and what is below it. x leads right, y up and z forward. Angles are degrees, turned about z, then x,
/// then y; with 90 about y it faces along x. Positions and angles read back exactly as they were set.
/// </summary>
public partial class Transform : Component
{
    private Siblings children;

    public Transform? Parent { get; private set; }

    /// <summary>A snapshot: a list that was read earlier doesn't change when children come and go.</summary>
    public IReadOnlyList<Transform> Children => children.HandOut();

    /// <summary>The index among the siblings; a number that is too high means the last. On a canvas later siblings are drawn on top.</summary>
    public int SiblingIndex
    {
        get => GetSiblings().IndexOf(this);
        set
        {
            if (SceneObject.IsDestroyed || value == SiblingIndex)
                return;

            GetSiblings().Move(this, value);
            Parent?.ChildrenChanged();
        }
    }

    /// <summary><see cref="Children"/> without a copy. Only valid while no child is added, moved or removed.</summary>
    internal ReadOnlySpan<Transform> ChildSpan => children.Span;

    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        if (parent == Parent || SceneObject.IsDestroyed || parent is { SceneObject.IsDestroyed: true })
            return;

        for (Transform? above = parent; above != null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"{SceneObject.Name} can't go below itself.");
        }

        Pose pose = keepWorldPose ? GetWorldPose() : default;
        LeaveTree();
        if (parent != null && parent.SceneObject.Scene != SceneObject.Scene)
            SceneObject.SetScene(parent.SceneObject.Scene);

        EnterTree(parent);
        ParentMoved();
        if (keepWorldPose)
            SetWorldPose(pose);

        ParentChanged();
        SceneObject.RefreshVisibility();
        if (Host.Builds.IsBuilding)
        {
            Host.Builds.RunStepsAtEnd(SceneObject);
            return;
        }

        // If a step of the old parent has moved the object, that parent's remaining steps no longer reach it.
        SceneObject.CreateBelow();
        SceneObject.EnableBelow();
    }

    /// <summary>The first child of that name, hidden ones included.</summary>
    public Transform? Find(string name)
    {
        foreach (Transform child in ChildSpan)
        {
            if (child.SceneObject.Name == name)
                return child;
        }

        return null;
    }

    /// <summary>A snapshot of the children that stays valid while they are added and removed.</summary>
    internal List<Transform> KeepChildren() => children.HandOut();

    internal void EnterTree(Transform? parent)
    {
        Parent = parent;
        GetSiblings().Add(this);
        parent?.ChildrenChanged();
    }

    /// <summary>Takes the object out of its parent's children, but keeps <see cref="Parent"/> so that positions can still be read.</summary>
    internal void LeaveTree()
    {
        GetSiblings().Remove(this);
        Parent?.ChildrenChanged();
    }

    /// <summary>
    /// For a destroyed object, after its last steps. Whoever still knows a part of a scene that is gone then no longer keeps all of it in
    /// memory.
    /// </summary>
    internal void LetGoOfChildren()
    {
        foreach (Transform child in KeepChildren())
            child.LetGoOfChildren();

        children = default;
    }

    /// <summary>Works only for an object at the top of its tree.</summary>
    internal void MoveToScene(Scene scene)
    {
        LeaveTree();
        SceneObject.SetScene(scene);
        EnterTree(null);
    }

    /// <summary>A child came, went, was shown or hidden, or changed its place in the order.</summary>
    internal virtual void ChildrenChanged() { }

    private protected virtual void ParentChanged() { }

    private ref Siblings GetSiblings() =>
        ref (Parent == null ? ref SceneObject.Scene.Top : ref Parent.children);
}
