namespace Kestrane.Tolvik;

/// <summary>A store entry as the hosted account lists it: the store, the item and its prices.</summary>
public sealed class ServerPlayFabStoreItem
{
    public string? StoreId { get; set; }
    public string? ItemId { get; set; }
    public ServerCustomData CustomData { get; set; } = new();

    /// <summary>In the order of the record: the first is the price.</summary>
    public Dictionary<string, long> VirtualCurrencyPrices { get; set; } = [];
}
