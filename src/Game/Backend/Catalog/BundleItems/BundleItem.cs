namespace Kestrane.Tolvik;

/// <summary>A bundle item that is described by the custom data of its catalog item.</summary>
public abstract class BundleItem : IBundleItem
{
    public string? Id { get; set; }
    public string? ItemId { get; set; }
    public string? ItemClass { get; set; }
    public List<Dictionary<string, object?>>? Images { get; set; }

    public abstract Dictionary<string, object?> ToDictionary();
}
