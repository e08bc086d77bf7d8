namespace Kestrane.Tolvik;

/// <summary>Makes outcomes of their ids. That may take a while, and it may fail.</summary>
public interface IBucketItemProvider
{
    /// <summary>The types of the outcomes that it makes, as the server calls them.</summary>
    IReadOnlyList<string> ItemTypes { get; }

    Task<IBucketItem> GetById(string id);
}
