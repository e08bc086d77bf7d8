namespace Kestrane.Tolvik;

/// <summary>An item as the backend's catalog lists it.</summary>
public sealed class CatalogRecord
{
    public string ItemId { get; init; } = "";
    public string? ItemClass { get; init; }

    /// <summary>A JSON object, whose members depend on the item class.</summary>
    public string? CustomData { get; init; }
    public string? DisplayName { get; init; }
    public string? ItemImageUrl { get; init; }
    public List<string> Tags { get; init; } = [];
    public CatalogRecordBundle? Bundle { get; init; }
    public CatalogRecordUsage? Consumable { get; init; }
}
