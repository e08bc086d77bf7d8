using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The settings and the catalog that the game reads at its start.</summary>
public sealed class Metadata
{
    public required Dictionary<string, string> title_data;
    public required List<CatalogRecord> catalog;

    /// <summary>The factors of prizes; null if the server has failed over them.</summary>
    public required VCMultipliersConfig? vc_multipliers_config;
}
