namespace Kestrane.Ombrix;

/// <summary>All places of the scene that show scenery.</summary>
public sealed class EnvironmentView(GameHost host)
{
    private readonly List<EnvironmentAssetRender> environmentAssetRenders =
    [
        .. host.Scenes.FindAll<EnvironmentAssetRender>(includeHidden: true)
            .Where(place => place.SceneObject.Tag == EnvironmentAssetRender.ENV_TAG)
    ];

    /// <summary>One that fails leaves the others as they should be.</summary>
    public void Render(IReadOnlyList<AssetInfo> assetInfos)
    {
        foreach (EnvironmentAssetRender place in environmentAssetRenders)
        {
            try
            {
                place.Render(assetInfos);
            }
            catch (Exception failure)
            {
                host.Report($"The scenery's {place.assetId} can't be shown", failure);
            }
        }
    }
}
