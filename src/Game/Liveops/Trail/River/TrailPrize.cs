namespace Kestrane.Ombrix;

/// <summary>A stop of a trail, as views show it.</summary>
/// <param name="Rewards">The prizes for panels and popups.</param>
/// <param name="RewardsForAnalytics">The amounts of all prizes, including items.</param>
/// <param name="GiftImages">The pictures of the gift that contains the prizes; null when they aren't wrapped.</param>
public sealed record TrailPrize(
    TrailPrizeType Type, int Location, IReadOnlyDictionary<string, object?> Rewards, IReadOnlyDictionary<string, long> Currencies,
    IReadOnlyDictionary<string, long> RewardsForAnalytics, IReadOnlyList<Dictionary<string, object?>>? GiftImages = null)
{
    /// <summary>The prizes as they look before the stop is reached: a gift is wrapped.</summary>
    internal IReadOnlyDictionary<string, object?> Preview => GiftImages == null ? Rewards : new Dictionary<string, object?>
    {
        ["Gift"] = new Dictionary<string, object?> { ["id"] = "Gift", ["dynamicImages"] = GiftImages, ["prizes"] = Rewards },
    };
}
