namespace Kestrane.Tolvik;

/// <summary>The price and the rewards of a building that was bought.</summary>
public sealed record IslandPurchase(IReadOnlyDictionary<string, long> Price, IReadOnlyDictionary<string, long> Rewards);
