namespace Kestrane.Ombrix;

/// <summary>A piece of scenery: where it belongs, and which asset it is.</summary>
/// <param name="id">The place that it fills. Others with the same one replace it.</param>
/// <param name="address">The asset's name.</param>
public sealed class AssetInfo(string id, string address, AssetTypes assetType)
{
    private Action? giveBack;

    public string Id { get; } = id;
    public string Address { get; } = address;
    public AssetTypes AssetType { get; } = assetType;

    /// <summary>Missing while it isn't loaded, and if there is none.</summary>
    public object? Asset { get; private set; }

    public Task Load(Assets assets) => AssetType switch
    {
        AssetTypes.Sprite => Load<Picture>(assets),
        AssetTypes.SceneObject => Load<ILayout<Component>>(assets),
        AssetTypes.Material => Load<SkyLook>(assets),
        _ => Task.CompletedTask
    };

    public void Release()
    {
        Asset = null;
        giveBack?.Invoke();
        giveBack = null;
    }

    private async Task Load<T>(Assets assets) where T : class
    {
        if (Asset != null)
            return;

        Asset<T> loan = assets.Load<T>(Address);
        T? loaded = await loan;

        // Somebody else may have loaded it meanwhile.
        Release();
        (Asset, giveBack) = (loaded, loan.Release);
    }
}
