namespace Kestrane.Tolvik;

/// <summary>The contents of an item: further items, and amounts by currency code.</summary>
public sealed class CatalogRecordBundle
{
    public List<string> BundledItems { get; init; } = [];
    public Dictionary<string, uint> BundledVirtualCurrencies { get; init; } = [];
}
