namespace Kestrane.Tolvik;

/// <summary>Something bought for the island: what it takes from the bank, and what it gives.</summary>
public interface IIslandPurchase
{
    IReadOnlyDictionary<string, long> Price { get; }
    IReadOnlyDictionary<string, long> Rewards { get; }
}
