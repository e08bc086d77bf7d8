namespace Kestrane.Server;

/// <summary>The contents of an item: other items, and amounts by currency code.</summary>
public sealed record CatalogBundle(IReadOnlyList<string> BundledItems, IReadOnlyDictionary<string, uint> BundledVirtualCurrencies);
