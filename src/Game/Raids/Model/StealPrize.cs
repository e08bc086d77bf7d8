namespace Kestrane.Tolvik;

/// <param name="CN">The coins, for a bet of 1.</param>
public sealed record StealPrize(int CN);
