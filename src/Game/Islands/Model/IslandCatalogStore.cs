namespace Kestrane.Tolvik;

/// <summary>The buildings that the server offers on the island of a level.</summary>
public sealed class IslandCatalogStore
{
    public string Id = "";
    public List<IslandCatalogItem> Items = [];
    public IslandStoreMetaData Metadata = new();
    public string Last = "";
}
