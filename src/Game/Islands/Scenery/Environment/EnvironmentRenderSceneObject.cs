namespace Kestrane.Ombrix;

/// <summary>A place for scenery that consists of objects in the world.</summary>
public sealed class EnvironmentRenderSceneObject : EnvironmentAssetRender
{
    [SceneData] internal Transform parent = null!;

    private object? shown;
    private SceneObject? lastSceneObject;

    protected override void Show(object? asset)
    {
        // The pieces of a special event may stay the same on the next level.
        if (asset == shown)
            return;

        shown = asset;
        lastSceneObject?.Destroy();
        lastSceneObject = asset is ILayout<Component> template ? parent.Add(template).SceneObject : null;
    }
}
