namespace Kestrane.Ombrix;

/// <summary>A place in the scene for a piece of the level's scenery.</summary>
public abstract class EnvironmentAssetRender : Component
{
    /// <summary>The tag of all these places.</summary>
    public const string ENV_TAG = "EnvironmentAssetRender";

    /// <summary>The id of the piece that belongs here.</summary>
    [SceneData] internal string assetId = "";

    /// <summary>Shows the piece for this place, or nothing if there is none. If the piece couldn't be loaded, the old one stays.</summary>
    public void Render(IReadOnlyList<AssetInfo> assetInfos)
    {
        AssetInfo? piece = assetInfos.FirstOrDefault(known => known.Id == assetId);
        if (piece == null || piece.Asset != null)
            Show(piece?.Asset);
    }

    /// <param name="asset">Null to show nothing.</param>
    protected abstract void Show(object? asset);
}
