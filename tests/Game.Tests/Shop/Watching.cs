using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop;

/// <summary>A stand-in for an advertising service, whose adverts the player may leave early.</summary>
public sealed class Watching : IFeature, IAdsManager
{
    public Watching(ShopManager shop) => shop.AdsManager = this;

    public bool StaysToTheEnd { get; set; } = true;

    public async Task<bool> WatchAd(PrizeSource source, string itemId, string prizes)
    {
        await Task.Yield();
        return StaysToTheEnd;
    }
}
