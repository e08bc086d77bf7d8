namespace Kestrane.Tolvik;

/// <summary>Settings and catalog, the same for all players.</summary>
public sealed class GetStaticMetadata
{
    public Dictionary<string, string> title_data = [];
    public List<CatalogRecord> catalog = [];
}
