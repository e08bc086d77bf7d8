using Kestrane.Tarnhold;

namespace Kestrane.Tests.Shop;

/// <summary>Somebody who has films to show, which players may leave.</summary>
public sealed class Watching : IFeature, IAdsManager
{
    public Watching(ShopManager shop) => shop.AdsManager = this;

    /// <summary>The next one is watched to its end.</summary>
    public bool StaysToTheEnd { get; set; } = true;

    public async Task<bool> WatchAd(PrizeSource source, string itemId, string prizes)
    {
        await Task.Yield();
        return StaysToTheEnd;
    }
}
