namespace Kestrane.Ombrix;

/// <summary>A bar among several: how far it goes, how far the player has come, and what waits at its end.</summary>
public sealed record PrizeBarData(
    int goal, int amount, IReadOnlyDictionary<string, object?>? prizes = null, bool isLock = false);
