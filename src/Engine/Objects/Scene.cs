namespace Kestrane.Engine;

/// <summary>A tree of objects that comes and goes as one. Its content is a <see cref="SceneLayout"/>.</summary>
public sealed class Scene
{
    /// <summary>The objects at the top of the tree.</summary>
    internal Siblings Top;

    internal Scene(GameHost host, string name)
    {
        Host = host;
        Name = name;
    }

    public string Name { get; }

    internal GameHost Host { get; }

    /// <summary>What is added to it now is missing from the start.</summary>
    internal bool IsUnloaded { get; private set; }

    /// <summary>A new object at the top of the tree.</summary>
    public T Add<T>(string name = "") where T : Component, new() => SceneObject.Create<T>(this, null, name);

    /// <summary>A new object at the top of the tree, built by its layout.</summary>
    public T Add<T>(ILayout<T> layout) where T : Component => layout.Create(this, null);

    /// <summary>
    /// A new canvas over the window, or over the part of it between 9:21 and 3:4. The one with the higher order lies on top.
    /// </summary>
    public Rect AddCanvas(string name, int order = 0)
    {
        Rect canvas = Add<Rect>(name);
        canvas.Order = order;
        Host.Canvases.AddOverWindow(canvas);
        return canvas;
    }

    internal void Unload()
    {
        IsUnloaded = true;
        foreach (Transform top in Top.HandOut())
            top.SceneObject.Destroy();
    }
}
