namespace Kestrane.Tolvik;

/// <summary>The bar of a day, which each claimed mission fills further.</summary>
public sealed class DailyMissionsGae : BarLiveopsEvent<DailyMissionsGae>
{
    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        BarEventStructure<LiveopsStructure> full = Json.Read<BarEventStructure<LiveopsStructure>>(res)!;
        Take(full, config);
        await TakeBar(full.GaeBase, config);
        return config.serverTime;
    }
}
