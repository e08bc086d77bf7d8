using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Sends the game its settings, its catalog and the multipliers of prizes.</summary>
internal sealed class Metadata(TitleData titleData, Catalog catalog, AlbumCatalog cards, Prizes prizes)
{
    [Procedure("GetStaticMetadata")]
    public StaticMetadata GetStaticMetadata(PlayerSession player) => new(titleData.Texts, [.. catalog.Items, .. cards.For(player)]);

    /// <summary>
    /// Returns the settings that differ for this player. The multipliers are the same for all players, because the server pays prizes by
    /// them.
    /// </summary>
    [Procedure("GetMetadataOverrides")]
    public MetadataOverrides GetMetadataOverrides(PlayerSession player) => new(titleData.GiveOwn(player), prizes.Multipliers);

    internal sealed record StaticMetadata(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("catalog")] IReadOnlyList<CatalogItem> Catalog);

    internal sealed record MetadataOverrides(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("vc_multipliers_config")] VCMultipliersConfig Multipliers);
}
