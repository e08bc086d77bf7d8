namespace Kestrane.Tolvik;

/// <param name="CN">Coins, for a bet of 1.</param>
public sealed record StealPrize(int CN);
