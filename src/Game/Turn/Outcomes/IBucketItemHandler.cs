namespace Kestrane.Tolvik;

/// <summary>A feature to which outcomes belong. It decides whether they may be revealed now.</summary>
public interface IBucketItemHandler
{
    string BucketItemId { get; }
    string[] BucketItemIds { get; }
    bool IsAvailable();
}
