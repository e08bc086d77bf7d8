namespace Kestrane.Engine;

public static class Objects
{
    /// <summary>Neither null nor destroyed. Ask this, not <c>is not null</c>, of anything kept for longer than a frame.</summary>
    public static bool Exists([NotNullWhen(true)] this SceneObject? sceneObject) => sceneObject is { IsDestroyed: false };
    public static bool Exists([NotNullWhen(true)] this Component? component) => component is { SceneObject.IsDestroyed: false };

    /// <summary>Switch the component's whole object on and off.</summary>
    public static void Show(this Component component) => component.SceneObject.SetActive(true);
    public static void Hide(this Component component) => component.SceneObject.SetActive(false);

    /// <summary>Shows as many of the views, and hides the others.</summary>
    public static void ShowFirst(this IReadOnlyList<Component> views, int count)
    {
        for (int i = 0; i < views.Count; i++)
            views[i].SceneObject.SetActive(i < count);
    }

    /// <summary>A new object with that component, last below this one. For an empty one, add a Transform.</summary>
    public static T Add<T>(this Component parent, string name = "") where T : Component, new() =>
        SceneObject.Create<T>(parent.SceneObject.Scene, parent.Transform, name);

    /// <summary>A new object, built by its layout, last below this one.</summary>
    public static T Add<T>(this Component parent, ILayout<T> layout) where T : Component => layout.Create(parent.Transform);

    /// <summary>A new component on the same object.</summary>
    public static T With<T>(this Component component) where T : Component, new() => component.SceneObject.AddComponent<T>();

    /// <summary>The component of that kind on the same object; a new one if there is none yet.</summary>
    public static T WithOne<T>(this Component component) where T : Component, new() => component.SceneObject.Get<T>() ?? component.With<T>();
}
