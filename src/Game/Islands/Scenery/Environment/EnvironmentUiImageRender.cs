namespace Kestrane.Ombrix;

/// <summary>A picture on a canvas that depends on the level.</summary>
public sealed class EnvironmentUiImageRender : EnvironmentAssetRender
{
    [SceneData] internal Image image = null!;

    protected override void Show(object? asset) => image.Picture = asset as Picture;
}
