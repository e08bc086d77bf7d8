namespace Kestrane.Tolvik;

/// <summary>Something other than a currency that a catalog item brings along, such as a card or a ticket.</summary>
public interface IBundleItem : IImagesHolder
{
    /// <summary>Its kind: the key in prize dictionaries, and the one under which a handler decides on it.</summary>
    string? Id { get; }
    string? ItemId { get; }
    string? ItemClass { get; }

    /// <summary>What the views show of it.</summary>
    Dictionary<string, object?> ToDictionary();
}
