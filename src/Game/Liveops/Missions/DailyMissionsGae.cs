namespace Kestrane.Tolvik;

/// <summary>The bar of one day: each claimed mission brings it further.</summary>
public sealed class DailyMissionsGae : LiveopsEvent<DailyMissionsGae>
{
    public MissionHandler GaeBase { get; private set; } = null!;

    public override Dictionary<string, object?> ConvertToDictionary()
    {
        Dictionary<string, object?> view = base.ConvertToDictionary();
        foreach ((string key, object? value) in GaeBase.ConvertToDictionary())
            view.TryAdd(key, value);
        return view;
    }

    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        DailyMissionsGaeFullConfigServerData? full = Json.Read<DailyMissionsGaeFullConfigServerData>(res);
        Take(full, config);
        GaeBase = await ReadBar(full!.GaeBase, config);
        return config.serverTime;
    }

    private sealed class DailyMissionsGaeFullConfigServerData : EventStructure<LiveopsStructure>
    {
        public GaeBaseServerData? GaeBase { get; set; }
    }
}
