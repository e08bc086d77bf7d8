namespace Kestrane.Ombrix;

/// <summary>A stop of a trail as views show it.</summary>
/// <param name="Rewards">For panels and popups.</param>
/// <param name="Currencies">Those among them.</param>
/// <param name="RewardsForAnalytics">Amounts, also of whatever is no currency.</param>
public sealed record TrailPrize(
    TrailPrizeType Type, int Location, IReadOnlyDictionary<string, object?> Rewards, IReadOnlyDictionary<string, long> Currencies,
    IReadOnlyDictionary<string, long> RewardsForAnalytics)
{
    /// <summary>For one picture and one number: several together are a gift.</summary>
    internal string Picture => Rewards.Count == 1 && Currencies.Count == 1 ? Currencies.Keys.First() : "gift";
    internal long Amount => Rewards.Count == 1 && Currencies.Count == 1 ? Currencies.Values.First() : 0;
}
