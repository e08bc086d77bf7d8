namespace Kestrane.Ombrix;

/// <summary>A place for something that stands in the world.</summary>
public sealed class EnvironmentRenderSceneObject : EnvironmentAssetRender
{
    [SceneData] internal Transform parent = null!;

    private object? shown;
    private SceneObject? lastSceneObject;

    protected override void Show(object? asset)
    {
        // A feast may well go on from one level to the next.
        if (asset == shown)
            return;

        shown = asset;
        lastSceneObject?.Destroy();
        lastSceneObject = asset is ILayout<Component> template ? parent.Add(template).SceneObject : null;
    }
}
