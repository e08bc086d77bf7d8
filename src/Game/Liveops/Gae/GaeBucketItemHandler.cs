using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The treasures of the weekly or the first mission bar, which never lie on pillars together.</summary>
internal sealed class GaeBucketItemHandler(GAEEventManager manager, string liveopsId, string[] ids) : IBucketItemHandler
{
    public string BucketItemId => "";
    public string[] BucketItemIds => ids;

    public bool IsAvailable() => manager.IsAvailable(liveopsId);
}
