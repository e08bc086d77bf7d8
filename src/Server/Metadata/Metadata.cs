using System.Text.Json.Serialization;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Tells the game its settings, its catalog and how prizes grow.</summary>
internal sealed class Metadata(TitleData titleData, Catalog catalog, AlbumCatalog cards, Prizes prizes)
{
    [Procedure("GetStaticMetadata")]
    public StaticMetadata GetStaticMetadata(PlayerSession player) => new(titleData.Texts, [.. catalog.Items, .. cards.For(player)]);

    /// <summary>Settings that are different for this player. The tables are the same for all, as prizes are paid by them.</summary>
    [Procedure("GetMetadataOverrides")]
    public MetadataOverrides GetMetadataOverrides(PlayerSession player) => new(titleData.FindOwn(player), prizes.Multipliers);

    internal sealed record StaticMetadata(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("catalog")] IReadOnlyList<CatalogItem> Catalog);

    internal sealed record MetadataOverrides(
        [property: JsonPropertyName("title_data")] IReadOnlyDictionary<string, string> TitleData,
        [property: JsonPropertyName("vc_multipliers_config")] VCMultipliersConfig Multipliers);
}
