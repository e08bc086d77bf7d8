using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The occasion on which a prize is won, for the features that grant or report it.</summary>
/// <param name="Source">With <paramref name="SourceId"/>, the words for it in events.</param>
/// <param name="ItemPrice">What the player has paid, by currency code; nothing for what was won.</param>
/// <param name="GrantLoyalty">
/// Shows the points that come with a purchase. An item's owner may do so in the midst of what it shows; otherwise they come last.
/// </param>
public sealed record PrizeOccasion(
    RewardGainSource GainSource, string? Source = null, string? SourceId = null, IReadOnlyDictionary<string, long>? ItemPrice = null,
    Func<Task>? GrantLoyalty = null);
