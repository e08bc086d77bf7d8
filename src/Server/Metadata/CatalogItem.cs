namespace Kestrane.Server;

/// <summary>An item as the game reads it.</summary>
/// <param name="CustomData">The text of a JSON object; none for items without any.</param>
public sealed record CatalogItem(
    string ItemId, string ItemClass, string DisplayName, string? CustomData, IReadOnlyList<string> Tags, CatalogBundle Bundle);
