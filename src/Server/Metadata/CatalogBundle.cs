namespace Kestrane.Server;

/// <summary>Further items, and amounts by currency code, that come with an item.</summary>
public sealed record CatalogBundle(IReadOnlyList<string> BundledItems, IReadOnlyDictionary<string, uint> BundledVirtualCurrencies);
