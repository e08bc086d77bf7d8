namespace Kestrane.Engine;

/// <summary>A tree of objects that comes and goes as one. Its content is a <see cref="SceneLayout"/>.</summary>
public sealed class Scene
{
    public string Name { get; }

    /// <summary>A new object at the top of the tree.</summary>
    public T Add<T>(string name = "") where T : Component, new() => throw null!;

    /// <summary>A new object at the top of the tree, built by its layout.</summary>
    public T Add<T>(ILayout<T> layout) where T : Component => throw null!;

    /// <summary>
    /// A new canvas over the window, or over the part of it between 9:21 and 3:4. The one with the higher order lies on top.
    /// </summary>
    public Rect AddCanvas(string name, int order = 0) => throw null!;
}
