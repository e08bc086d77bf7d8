using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the scenery of each level on the board, with the decorations of special events.</summary>
public sealed class EnvironmentManager
{
    private const string ENVIRONMENT_SPECIAL_EVENTS_KEY = "environment_special_events";
    private const string ENVIRONMENT_DATA_KEY = "EnvironmentData";

    private readonly Player player;
    private readonly TitleData titleData;
    private readonly GameHost host;

    private EnvironmentData envAssetData = null!;
    private EnvironmentEvents environmentEvents = null!;
    private EnvironmentView environmentView = null!;

    private IReadOnlyList<AssetInfo> assets = [];

    public EnvironmentManager(Player player, TitleData titleData, GameHost host)
    {
        this.player = player;
        this.titleData = titleData;
        this.host = host;
    }

    public async Task Init()
    {
        envAssetData = await host.Assets.Load<EnvironmentData>(ENVIRONMENT_DATA_KEY)
            ?? throw new InvalidOperationException("There is no scenery.");
        environmentEvents = titleData.GetDeserializedValue<EnvironmentEvents>(ENVIRONMENT_SPECIAL_EVENTS_KEY) ?? new();
        assets = GetEnvironmentAssets(player.Level);
        await LoadEnvironment(assets);
    }

    public void OnSceneLoaded()
    {
        environmentView = new EnvironmentView(host);
        environmentView.Render(assets);
    }

    /// <summary>Changes the scenery to that of the level, if the settings allow a change for this reason.</summary>
    public async Task LoadNewLevel(int level, EnvChangersTypes type)
    {
        if (!envAssetData.IsEnvironmentChangeAllowed(type))
            return;

        IReadOnlyList<AssetInfo> old = assets;
        assets = GetEnvironmentAssets(level);
        List<AssetInfo> toLoad = BuildDistinctList(assets, old), toRelease = BuildDistinctList(old, assets);
        await LoadEnvironment(toLoad);
        environmentView.Render(assets);
        ReleaseAssets(toRelease);
    }

    /// <summary>Returns the level whose scenery is used. After the last island, they start again.</summary>
    public int GetEnvironmentInfoLevel(int level)
    {
        int levels = envAssetData.LevelEnvironmentAssets.Count - 1;
        if (level <= levels)
            return level;

        return level % levels == 0 ? levels : level % levels;
    }

    /// <summary>Returns the scenery of a level. During a special event, the event's pieces replace the usual ones.</summary>
    public IReadOnlyList<AssetInfo> GetEnvironmentAssets(int level)
    {
        List<AssetInfo> list = [.. envAssetData.FindLevelEnvironment(GetEnvironmentInfoLevel(level)).EnvironmentAssets];
        foreach (string address in environmentEvents.FindActiveEvent(host.Clock.Provider.GetUtcNow())?.assetsAddress ?? [])
        {
            if (envAssetData.SpecialEnvironmentAssets.FirstOrDefault(known => known.Address == address) is not { } special)
                continue;

            int usual = list.FindIndex(known => known.Id == special.Id);
            if (usual >= 0)
                list.RemoveAt(usual);
            list.Add(special);
        }

        return list;
    }

    private Task LoadEnvironment(IEnumerable<AssetInfo> envAssets) => Task.WhenAll(envAssets.Select(asset => asset.Load(host.Assets)));

    private static void ReleaseAssets(List<AssetInfo> envAssets) => envAssets.ForEach(asset => asset.Release());

    private static List<AssetInfo> BuildDistinctList(IReadOnlyList<AssetInfo> firstList, IReadOnlyList<AssetInfo> secondList) =>
        [.. firstList.Where(asset => secondList.All(other => other.Address != asset.Address))];
}
