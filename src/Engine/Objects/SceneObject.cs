using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// One thing in a scene: a name, a place in the tree and the components that make it do something.
/// A destroyed one reads as missing: no look-up finds it, <see cref="Objects.Exists(SceneObject)"/> says no,
/// and whatever is still called on it does nothing.
/// </summary>
public sealed class SceneObject
{
    private readonly List<Component> components = [];

    /// <summary>The build that will call <see cref="Component.Created"/> on this object and everything below it.</summary>
    private int build;

    private SceneObject(Scene scene, string name, Transform transform)
    {
        Scene = scene;
        Name = name;
        Transform = transform;
        Attach(transform);
    }

    public string Name { get; set; }

    /// <summary>A word by which look-ups find the object, "" for none.</summary>
    public string Tag { get; set; } = "";

    /// <summary>The layer by which rays select colliders, "" for none.</summary>
    public string Layer { get; set; } = "";

    public Scene Scene { get; private set; }
    public Transform Transform { get; }

    /// <summary>The object's own switch. It is visible, and its components run, only while all its parents are active too.</summary>
    public bool IsActive { get; private set; } = true;
    public bool IsActiveInScene { get; private set; }

    /// <summary>
    /// While set, neither this object's components nor those below it get frames. Tweens and routines that have begun still run to their end.
    /// </summary>
    public bool IsResting { get; set; }

    /// <summary>Whether this object or one of its parents has <see cref="IsResting"/> set.</summary>
    internal bool HasRest
    {
        get
        {
            for (Transform? at = Transform; at is not null; at = at.Parent)
                if (at.SceneObject.IsResting)
                    return true;

            return false;
        }
    }

    internal bool IsDestroyed { get; private set; }

    /// <summary><see cref="components"/> without a copy. Only valid while none is added or removed.</summary>
    internal ReadOnlySpan<Component> ComponentSpan => CollectionsMarshal.AsSpan(components);
    internal GameHost Host => Scene.Host;

    public void SetActive(bool isActive)
    {
        if (IsDestroyed || IsActive == isActive)
            return;

        IsActive = isActive;
        Transform.Parent?.ChildrenChanged();
        RefreshVisibility();
    }

    /// <summary>Finds the first component of that class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        if (!IsDestroyed)
        {
            foreach (Component component in components)
            {
                if (component is T found)
                    return found;
            }
        }

        return null;
    }

    /// <summary>Finds the nearest component of that class on this object or its parents, hidden ones included.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (Transform? at = Transform; at != null; at = at.Parent)
        {
            if (at.SceneObject.Get<T>() is { } found)
                return found;
        }

        return null;
    }

    /// <summary>Finds all components of that class on this object and below it, in tree order, hidden ones included.</summary>
    public IReadOnlyList<T> GetAllBelow<T>() where T : class
    {
        List<T> found = [];
        Collect(found, includeHidden: true);
        return found;
    }

    /// <summary>The same into a list that the caller has already, for those who ask often. What was in it goes.</summary>
    public void GetAllBelow<T>(List<T> found) where T : class
    {
        found.Clear();
        Collect(found, includeHidden: true);
    }

    /// <summary>Keeps this object and all its parents when scenes are unloaded.</summary>
    public void SurviveSceneLoads()
    {
        if (IsDestroyed)
            return;

        Transform top = Transform;
        while (top.Parent != null)
            top = top.Parent;

        top.MoveToScene(Host.Scenes.Survivors);
    }

    /// <summary>The object reads as missing at once; it leaves the scene, with everything below it, at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;

        Transform.LeaveTree();
        MarkDestroyed();
        Host.Steps.RemoveAtEndOfFrame(this);

        // Comes last, because the code that awaits the object may look at its state.
        CancelAwaits();
    }

    /// <summary>A new object that is either below a parent or at the top of its scene.</summary>
    internal static T Create<T>(Scene scene, Transform? parent, string name) where T : Component, new()
    {
        bool isRect = parent is Rect || typeof(T) == typeof(Rect);
        T? component = typeof(T) == typeof(Transform) || typeof(T) == typeof(Rect) ? null : new T();
        Transform transform = isRect ? new Rect() : new Transform();

        SceneObject created = new(scene, name.Length > 0 ? name : typeof(T).Name, transform);
        if (component != null)
            created.Attach(component);

        transform.EnterTree(parent);
        if (scene.IsUnloaded || parent is { SceneObject.IsDestroyed: true })
            created.Destroy();
        else
            created.RefreshVisibility();

        return component ?? (T)(Component)transform;
    }

    internal T AddComponent<T>() where T : Component, new()
    {
        if (typeof(T).IsAssignableTo(typeof(Transform)))
            throw new InvalidOperationException($"{Name} has its {typeof(T).Name} from the start.");

        T component = new();
        Attach(component);
        if (Host.Builds.IsBuilding)
        {
            RunSteps();
        }
        else
        {
            component.CreateOnce();
            component.RefreshEnabled();
        }

        return component;
    }

    internal void Collect<T>(List<T> found, bool includeHidden) where T : class
    {
        if (IsDestroyed || !(includeHidden || IsActiveInScene))
            return;

        foreach (Component component in components)
        {
            if (component is T match)
                found.Add(match);
        }

        foreach (Transform child in Transform.ChildSpan)
            child.SceneObject.Collect(found, includeHidden);
    }

    /// <summary>Call it when the object's own switch, its parent or its place in the tree has changed.</summary>
    internal void RefreshVisibility()
    {
        bool isVisible = IsActive && !IsDestroyed && Transform.Parent is null or { SceneObject.IsActiveInScene: true };
        if (isVisible == IsActiveInScene)
            return;

        MarkVisible(isVisible);
        RunSteps();
    }

    internal void SetScene(Scene scene)
    {
        Scene = scene;
        foreach (Transform child in Transform.ChildSpan)
            child.SceneObject.SetScene(scene);
    }

    /// <summary>Calls <see cref="Component.Created"/> on everything that becomes visible for the first time.</summary>
    internal void CreateBelow()
    {
        if (!IsActiveInScene)
            return;

        for (int i = 0; i < components.Count; i++)
            components[i].CreateOnce();

        foreach (Transform child in Transform.KeepChildren())
            child.SceneObject.CreateBelow();
    }

    /// <summary>Calls <see cref="Component.Enabled"/> or <see cref="Component.Disabled"/> where a component's state has changed.</summary>
    internal void EnableBelow()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].RefreshEnabled();

        foreach (Transform child in Transform.KeepChildren())
            child.SceneObject.EnableBelow();
    }

    internal void DisableDestroyed()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].DisableDestroyed();

        foreach (Transform child in Transform.KeepChildren())
            child.SceneObject.DisableDestroyed();
    }

    internal void EndDestroyed()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].EndDestroyed();

        foreach (Transform child in Transform.KeepChildren())
            child.SceneObject.EndDestroyed();
    }

    private void Attach(Component component)
    {
        components.Add(component);
        component.Attach(this);
    }

    private void RunSteps()
    {
        Builds builds = Host.Builds;
        if (!builds.IsBuilding)
        {
            CreateBelow();
            EnableBelow();
            return;
        }

        if (build == builds.Current)
            return;

        build = builds.Current;
        if (Transform.Parent?.SceneObject.build != build)
            builds.RunStepsAtEnd(this);
    }

    private void MarkVisible(bool isVisible)
    {
        IsActiveInScene = isVisible;
        foreach (Transform child in Transform.ChildSpan)
        {
            if (child.SceneObject.IsActive)
                child.SceneObject.MarkVisible(isVisible);
        }
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        IsActiveInScene = false;
        foreach (Component component in components)
            component.LeaveFrames();

        foreach (Transform child in Transform.ChildSpan)
            child.SceneObject.MarkDestroyed();
    }

    private void CancelAwaits()
    {
        for (int i = 0; i < components.Count; i++)
            components[i].CancelAwaits();

        foreach (Transform child in Transform.KeepChildren())
            child.SceneObject.CancelAwaits();
    }
}
