namespace Kestrane.Engine;

/// <summary>
/// One thing in a scene: a name, a place in the tree and the components that make it do something.
/// A destroyed one reads as missing: no look-up finds it, <see cref="Objects.Exists(SceneObject)"/> says no,
/// and whatever is still called on it does nothing.
/// </summary>
public sealed class SceneObject
{
    public string Name { get; set; }

    /// <summary>A word to find it by, "" for none.</summary>
    public string Tag { get; set; }

    /// <summary>What rays ask for, "" for none.</summary>
    public string Layer { get; set; }

    public Scene Scene { get; }
    public Transform Transform { get; }

    /// <summary>Its own switch. It is seen, and its components live, only while everything above it is on too.</summary>
    public bool IsActive { get; }
    public bool IsActiveInScene { get; }
    public void SetActive(bool isActive) { }

    /// <summary>The first component of that class or interface on this object.</summary>
    public T? Get<T>() where T : class => throw null!;

    /// <summary>The nearest one on this object or above it, hidden ones included.</summary>
    public T? GetAbove<T>() where T : class => throw null!;

    /// <summary>Those on this object and below it, in the order of the tree, hidden ones included.</summary>
    public IReadOnlyList<T> GetAllBelow<T>() where T : class => throw null!;

    /// <summary>Stays when scenes are unloaded, and so does everything above it.</summary>
    public void SurviveSceneLoads() { }

    /// <summary>Missing from now on; taken out of the scene, with all that is below it, at the end of the frame.</summary>
    public void Destroy() { }
}
