namespace Kestrane.Tolvik;

public sealed class IslandCatalogItem
{
    public string Id = "";
    public string ItemClass = "";
    public string Name = "";
    public IslandItemMetaData CustomData = new();

    /// <summary>Always contains coins.</summary>
    public Dictionary<string, long> VirtualCurrencyPrices = [];
}
