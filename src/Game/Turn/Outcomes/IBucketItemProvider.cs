namespace Kestrane.Tolvik;

/// <summary>Makes outcomes of their ids. That may take a while, and it may fail.</summary>
public interface IBucketItemProvider
{
    Task<IBucketItem> GetById(string id);
}
