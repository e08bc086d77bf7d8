namespace Kestrane.Tolvik;

/// <summary>A part of a catalog item that isn't a currency, such as a card or a ticket.</summary>
public interface IBundleItem : IImagesHolder
{
    /// <summary>The type of the item: its key in prize dictionaries, and the key of its handler.</summary>
    string? Id { get; }
    string? ItemId { get; }
    string? ItemClass { get; }

    /// <summary>The item's data for views.</summary>
    Dictionary<string, object?> ToDictionary();
}
