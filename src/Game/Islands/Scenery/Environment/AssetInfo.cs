namespace Kestrane.Ombrix;

/// <summary>A piece of scenery, with its place and its asset.</summary>
/// <param name="id">The place in the scene. A piece with the same id replaces this one.</param>
/// <param name="address">The asset's name.</param>
public sealed class AssetInfo(string id, string address, AssetTypes assetType)
{
    private Action? giveBack;

    public string Id { get; } = id;
    public string Address { get; } = address;
    public AssetTypes AssetType { get; } = assetType;

    /// <summary>Null until it is loaded, and if the asset doesn't exist.</summary>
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

        // A parallel call may have loaded the asset meanwhile: its loan is returned before this one is kept.
        Release();
        (Asset, giveBack) = (loaded, loan.Release);
    }
}
