namespace Kestrane.Tolvik;

/// <summary>The same thing as the hosted account lists it: where, and for how much.</summary>
public sealed class ServerPlayFabStoreItem
{
    public string? StoreId { get; set; }
    public string? ItemId { get; set; }
    public ServerCustomData CustomData { get; set; } = new();

    /// <summary>In their order: the first is the price.</summary>
    public Dictionary<string, long> VirtualCurrencyPrices { get; set; } = [];
}
