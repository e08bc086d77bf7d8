namespace Kestrane.Tolvik;

public sealed class CharacterBundle(CatalogItem source) : IBundleItem
{
    public string? Id { get; } = source.ItemClass;
    public string? ItemId { get; } = source.ItemId;
    public string? ItemClass => null;
    public List<Dictionary<string, object?>>? Images { get; } = source.CustomData == null ? null : Json.Read<Look>(source.CustomData)?.Images;

    public override string ToString() => ItemId ?? "";

    public Dictionary<string, object?> ToDictionary() => new() { ["ItemId"] = ItemId, ["dynamicImages"] = Images };

    private sealed record Look(List<Dictionary<string, object?>>? Images = null);
}
