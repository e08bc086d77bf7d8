using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Tells the game its settings, its catalog and how prizes grow.</summary>
internal sealed class Metadata(TitleData titleData, Catalog catalog, AlbumCatalog cards, Prizes prizes)
{
    [Procedure("GetStaticMetadata")]
    public StaticMetadata GetStaticMetadata(PlayerSession player) => new(titleData.Texts, [.. catalog.Items, .. cards.For(player)]);

    /// <summary>Settings for this player alone. There are none, so all players get the same tables.</summary>
    [Procedure("GetMetadataOverrides")]
    public MetadataOverrides GetMetadataOverrides(PlayerSession _) => new(new Dictionary<string, string>(), prizes.Multipliers);

    internal sealed record StaticMetadata(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("catalog")] IReadOnlyList<CatalogItem> Catalog);

    internal sealed record MetadataOverrides(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("vc_multipliers_config")] VCMultipliersConfig Multipliers);
}
