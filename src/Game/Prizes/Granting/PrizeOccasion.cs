using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>On which occasion a prize is won, for those that take it or report it.</summary>
/// <param name="Source">With <paramref name="SourceId"/>, the words for it in events.</param>
/// <param name="ItemPrice">What the player has paid, by currency code; nothing for what was won.</param>
public sealed record PrizeOccasion(
    RewardGainSource GainSource, string? Source = null, string? SourceId = null, IReadOnlyDictionary<string, long>? ItemPrice = null);
