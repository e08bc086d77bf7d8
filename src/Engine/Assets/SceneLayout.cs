namespace Kestrane.Engine;

/// <summary>A whole scene, loaded by its asset name.</summary>
public abstract class SceneLayout
{
    protected abstract void Build(Scene scene);

    internal void BuildScene(Scene scene) => Build(scene);
}
