namespace Kestrane.Tolvik;

/// <summary>What can be built on the island of a level, as the backend offers it.</summary>
public sealed class IslandCatalogStore
{
    public string Id = "";
    public List<IslandCatalogItem> Items = [];
    public IslandStoreMetaData Metadata = new();
    public string Last = "";
}
