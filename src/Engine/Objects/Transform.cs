namespace Kestrane.Engine;

/// <summary>
/// Where an object is, and what is below it. x leads right, y up and z forward. Angles are degrees, turned about z, then x,
/// then y; with 90 about y it faces along x. Positions and angles read back exactly as they were set.
/// </summary>
public partial class Transform : Component
{
    private Siblings children;

    public Transform? Parent { get; private set; }

    /// <summary>As they are now: the list that was read stays as it is when they change.</summary>
    public IReadOnlyList<Transform> Children => children.HandOut();

    /// <summary>The place among its siblings; too high a number means the last. On a canvas later ones lie on top.</summary>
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

    /// <summary>The same as <see cref="Children"/>, for reading in one go while nothing changes.</summary>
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

        // Taken away by a step of its old parent, it would miss the steps that are on their way to it.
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

    /// <summary>The list of children as it is now, which stays so while they come and go.</summary>
    internal List<Transform> KeepChildren() => children.HandOut();

    internal void EnterTree(Transform? parent)
    {
        Parent = parent;
        GetSiblings().Add(this);
        parent?.ChildrenChanged();
    }

    /// <summary>Nothing finds it any more; it still knows where it was.</summary>
    internal void LeaveTree()
    {
        GetSiblings().Remove(this);
        Parent?.ChildrenChanged();
    }

    /// <summary>Only for one at the top of its tree.</summary>
    internal void MoveToScene(Scene scene)
    {
        LeaveTree();
        SceneObject.SetScene(scene);
        EnterTree(null);
    }

    /// <summary>A child came, went, was shown or hidden, or changed its place in the order.</summary>
    internal virtual void ChildrenChanged() { }

    /// <summary>It has another parent now.</summary>
    private protected virtual void ParentChanged() { }

    private ref Siblings GetSiblings() =>
        ref (Parent == null ? ref SceneObject.Scene.Top : ref Parent.children);
}
