using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Settings that the server overrides for this player.</summary>
public sealed class GetMetadataOverrides
{
    public Dictionary<string, string> title_data = [];
    public VCMultipliersConfig vc_multipliers_config = new();
    public VCMultipliersConfig? segmented_vc_multipliers;
}
