namespace Kestrane.Tolvik;

/// <summary>Creates outcomes by their ids, which may take a while and may fail.</summary>
public interface IBucketItemProvider
{
    /// <summary>The types of outcomes that the provider creates, as the server calls them.</summary>
    IReadOnlyList<string> ItemTypes { get; }

    Task<IBucketItem> GetById(string id);
}
