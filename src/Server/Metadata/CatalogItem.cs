namespace Kestrane.Server;

/// <summary>An item as the game reads it.</summary>
/// <param name="CustomData">The text of a JSON object; null if the item has no data.</param>
public sealed record CatalogItem(
    string ItemId, string ItemClass, string DisplayName, string? CustomData, IReadOnlyList<string> Tags, CatalogBundle Bundle);
