namespace Kestrane.Ombrix;

/// <summary>All places of the scene that show scenery.</summary>
public sealed class EnvironmentView(GameHost host)
{
    private readonly List<EnvironmentAssetRender> environmentAssetRenders =
    [
        .. host.Scenes.FindAll<EnvironmentAssetRender>(includeHidden: true)
            .Where(place => place.SceneObject.Tag == EnvironmentAssetRender.ENV_TAG)
    ];

    /// <summary>Renders all places. A failure in one doesn't stop the others.</summary>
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
