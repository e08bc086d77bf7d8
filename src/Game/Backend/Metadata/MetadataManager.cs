using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Merges the settings for all players with those that the server overrides for this player.</summary>
public sealed class MetadataManager(Client client)
{
    public async Task<Metadata> GetMetadata()
    {
        Task<GetStaticMetadata?> staticFetch = client.GetStaticMetadata();
        Task<GetMetadataOverrides?> overridesFetch = client.GetMetadataOverrides();
        await Task.WhenAll(staticFetch, overridesFetch);

        GetStaticMetadata metadata =
            await staticFetch ?? throw new InvalidOperationException("static metadata can't be null");
        GetMetadataOverrides overrides = await overridesFetch ?? new GetMetadataOverrides();

        foreach ((string key, string value) in overrides.title_data)
            metadata.title_data[key] = value;

        VCMultipliersConfig multipliers = overrides.vc_multipliers_config;

        if (overrides.segmented_vc_multipliers is { } segment)
        {
            Merge(multipliers.VCMultipliers, segment.VCMultipliers);
            Merge(multipliers.VCMultipliersRoundData, segment.VCMultipliersRoundData);
        }

        return new Metadata
        {
            title_data = metadata.title_data,
            catalog = metadata.catalog,
            vc_multipliers_config = multipliers
        };
    }

    /// <summary>A segment's table for a currency replaces the whole table, not only single levels.</summary>
    private static void Merge<T>(Dictionary<string, Dictionary<string, T>> all, Dictionary<string, Dictionary<string, T>> segment)
    {
        foreach ((string id, Dictionary<string, T> byCurrency) in segment)
        {
            if (!all.TryGetValue(id, out Dictionary<string, T>? target))
                all.Add(id, target = []);

            foreach ((string code, T table) in byCurrency)
                target[code] = table;
        }
    }
}
