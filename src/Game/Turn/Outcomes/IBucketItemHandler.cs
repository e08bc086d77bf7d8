namespace Kestrane.Tolvik;

/// <summary>A feature that outcomes belong to, and that says whether they may be revealed now.</summary>
public interface IBucketItemHandler
{
    string BucketItemId { get; }
    string[] BucketItemIds { get; }
    bool IsAvailable();
}
