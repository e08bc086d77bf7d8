using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Merges the settings for all players with those that the server overrides for this player. If it fails over the latter, those for all count.
/// </summary>
public sealed class MetadataManager(Client client)
{
    public async Task<Metadata> GetMetadata()
    {
        Task<GetStaticMetadata?> staticFetch = client.GetStaticMetadata();
        Task<GetMetadataOverrides?> overridesFetch = client.GetMetadataOverrides();
        GetStaticMetadata metadata =
            await staticFetch ?? throw new InvalidOperationException("static metadata can't be null");
        await overridesFetch.WhenOver();
        GetMetadataOverrides? overrides = overridesFetch.IsCompletedSuccessfully ? await overridesFetch ?? new GetMetadataOverrides() : null;

        foreach ((string key, string value) in overrides?.title_data ?? [])
            metadata.title_data[key] = value;

        return new Metadata
        {
            title_data = metadata.title_data,
            catalog = metadata.catalog,
            vc_multipliers_config = overrides?.segmented_vc_multipliers is { } segment
                ? overrides.vc_multipliers_config.With(segment) : overrides?.vc_multipliers_config
        };
    }
}
