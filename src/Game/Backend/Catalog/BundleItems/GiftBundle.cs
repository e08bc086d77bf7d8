using System.Text.Json.Serialization;

namespace Kestrane.Tolvik;

/// <summary>A wrapped gift. <see cref="BundleItem.ItemId"/> is the catalog item inside.</summary>
public sealed class GiftBundle : BundleItem, IJsonOnDeserialized
{
    public string? image_url { get; set; }
    public int image_index { get; set; }
    public List<Dictionary<string, object?>>? image_list { get; set; }

    public override string ToString() => ItemId ?? "";

    public override Dictionary<string, object?> ToDictionary() =>
        new() { ["id"] = Id, ["dynamicImages"] = Images, ["image_index"] = image_index };

    void IJsonOnDeserialized.OnDeserialized() => Images =
    [
        .. image_list ?? [],
        new Dictionary<string, object?> { ["id"] = "title_image", ["image_address"] = image_url },
        new Dictionary<string, object?> { ["id"] = "currency_sprite", ["image_address"] = image_url }
    ];
}
