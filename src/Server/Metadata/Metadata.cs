using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Sends the game its settings, its catalog and the multipliers of prizes.</summary>
internal sealed class Metadata(TitleData titleData, Catalog catalog, AlbumCatalog cards, Prizes prizes)
{
    [Procedure("GetStaticMetadata")]
    public StaticMetadata GetStaticMetadata(PlayerSession player) => new(titleData.Texts, [.. catalog.Items, .. cards.For(player)]);

    /// <summary>Returns the factors of prizes, and what differs for this player. The server pays by the same factors.</summary>
    [Procedure("GetMetadataOverrides")]
    public MetadataOverrides GetMetadataOverrides(PlayerSession player) => new(titleData.GiveOwn(player), prizes.Multipliers, prizes.GiveOwn(player));

    internal sealed record StaticMetadata(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("catalog")] IReadOnlyList<CatalogItem> Catalog);

    internal sealed record MetadataOverrides(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("vc_multipliers_config")] VCMultipliersConfig Multipliers,
        [property: JsonPropertyName("segmented_vc_multipliers")] VCMultipliersConfig? OwnMultipliers);
}
