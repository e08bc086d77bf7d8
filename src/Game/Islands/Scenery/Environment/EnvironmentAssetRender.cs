namespace Kestrane.Ombrix;

/// <summary>A place in the scene that is filled by the scenery of the level.</summary>
public abstract class EnvironmentAssetRender : Component
{
    /// <summary>What these places are tagged with.</summary>
    public const string ENV_TAG = "EnvironmentAssetRender";

    /// <summary>Which piece of the scenery belongs here.</summary>
    [SceneData] internal string assetId = "";

    /// <summary>The old piece stays when the new one couldn't be loaded, and goes when there is none.</summary>
    public void Render(IReadOnlyList<AssetInfo> assetInfos)
    {
        AssetInfo? piece = assetInfos.FirstOrDefault(known => known.Id == assetId);
        if (piece == null || piece.Asset != null)
            Show(piece?.Asset);
    }

    /// <param name="asset">Null for nothing.</param>
    protected abstract void Show(object? asset);
}
