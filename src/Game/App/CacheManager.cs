using Kestrane.Ombrix;
using Kestrane.Telemetry;
using Kestrane.Tolvik;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>Downloads content that isn't part of the installation before it is needed.</summary>
public sealed class CacheManager : IFeature, IDisposable
{
    private const string PRELOAD_LABEL = "preload", IMAGE_ADDRESS_KEY = "image_address";
    private const int SECONDS_TO_SETTLE = 10;

    private readonly ContentFiles files;
    private readonly Assets assets;
    private readonly Player player;

    public CacheManager(Client client, Player player, GameHost host)
    {
        this.player = player;
        (files, assets) = (new ContentFiles(client.Address, host), host.Assets);
        assets.FindElsewhere = files.Find;
    }

    /// <summary>Starts the downloads a while after the board is shown, so that they don't slow down the player's first bridge.</summary>
    public void OnSceneLoaded(Router router)
    {
        Timer settling = router.Add<Timer>("Preload");
        settling.OnTimerFinish.Add(() => Tracer.Instance.RunAsync("cacheManager.DownloadPreloadAssetsToCache", DownloadPreloadAssetsToCache)
            .Forget("Fetching content ahead"));
        settling.StartTimer(SECONDS_TO_SETTLE);
    }

    public async Task DownloadPreloadAssetsToCache()
    {
        await files.Clean();
        await files.FetchAll(PRELOAD_LABEL);
        player.AddAvatars(await files.FetchAll(Player.AVATAR_ADDRESSABLES_LABEL));
    }

    /// <summary>Downloads the pictures that a configuration names, in the background.</summary>
    public void LoadToCache(IReadOnlyList<Dictionary<string, object?>>? images)
    {
        foreach (Dictionary<string, object?> image in images ?? [])
        {
            if (image.GetValueOrDefault(IMAGE_ADDRESS_KEY) is string { Length: > 0 } name && !assets.HasPicture(name))
                files.Find(name).Forget($"Fetching {name} ahead");
        }
    }

    public void Dispose()
    {
        // The next game may have set its own already.
        if (assets.FindElsewhere?.Target == files)
            assets.FindElsewhere = null;
        files.Dispose();
    }
}
