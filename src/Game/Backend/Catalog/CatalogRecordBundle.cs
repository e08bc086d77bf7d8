namespace Kestrane.Tolvik;

/// <summary>What comes with an item: further items, and amounts by currency code.</summary>
public sealed class CatalogRecordBundle
{
    public List<string> BundledItems { get; init; } = [];
    public Dictionary<string, uint> BundledVirtualCurrencies { get; init; } = [];
}
