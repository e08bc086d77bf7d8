namespace Kestrane.Tolvik;

/// <summary>A building that was bought: what it took from the bank, and what it gave.</summary>
public sealed record IslandPurchase(IReadOnlyDictionary<string, long> Price, IReadOnlyDictionary<string, long> Rewards);
