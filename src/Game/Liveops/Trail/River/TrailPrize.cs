namespace Kestrane.Ombrix;

/// <summary>A stop of a trail as views show it.</summary>
/// <param name="Rewards">For panels and popups.</param>
/// <param name="Currencies">Those among them.</param>
/// <param name="RewardsForAnalytics">Amounts, also of whatever is no currency.</param>
/// <param name="GiftImages">Those of the gift in which it comes; nothing when it isn't wrapped.</param>
public sealed record TrailPrize(
    TrailPrizeType Type, int Location, IReadOnlyDictionary<string, object?> Rewards, IReadOnlyDictionary<string, long> Currencies,
    IReadOnlyDictionary<string, long> RewardsForAnalytics, IReadOnlyList<Dictionary<string, object?>>? GiftImages = null)
{
    /// <summary>For one picture and one number: several together are a gift.</summary>
    internal string Picture => IsOneCurrency ? Currencies.Keys.First() : "gift";
    internal long Amount => IsOneCurrency ? Currencies.Values.First() : 0;

    /// <summary>As it is seen before it is reached: a gift is wrapped.</summary>
    internal IReadOnlyDictionary<string, object?> Preview => GiftImages == null ? Rewards : new Dictionary<string, object?>
    {
        ["Gift"] = new Dictionary<string, object?> { ["id"] = "Gift", ["dynamicImages"] = GiftImages, ["prizes"] = Rewards },
    };

    private bool IsOneCurrency => GiftImages == null && Rewards.Count == 1 && Currencies.Count == 1;
}
