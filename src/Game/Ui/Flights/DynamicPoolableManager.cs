namespace Kestrane.Ombrix;

/// <summary>A pool whose templates are known only at run time, such as the tiles of a path.</summary>
public sealed class DynamicPoolableManager : PoolableManager
{
    private readonly Dictionary<string, Asset<ILayout<Poolable>>> loaderPoolableMap = [];

    /// <summary>Adds assets as templates, by name and in their order. Missing ones are left out.</summary>
    public async Task LoadAddressablePoolables(IReadOnlyList<string> addresses)
    {
        Asset<ILayout<Poolable>>[] loading = [.. addresses.Select(Host.Assets.Load<ILayout<Poolable>>)];
        for (int i = 0; i < loading.Length; i++)
        {
            if (await loading[i] is { } template && loaderPoolableMap.TryAdd(addresses[i], loading[i]))
                poolAbles[addresses[i]] = template;
            else
                loading[i].Release();
        }
    }

    /// <summary>Removes the templates. Existing copies stay.</summary>
    public void ReleaseAddressablePoolables()
    {
        foreach ((string address, Asset<ILayout<Poolable>> loader) in loaderPoolableMap)
        {
            poolAbles.Remove(address);
            loader.Release();
        }
        loaderPoolableMap.Clear();
    }
}
