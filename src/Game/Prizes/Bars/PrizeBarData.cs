namespace Kestrane.Ombrix;

/// <summary>The data of one bar among several: its goal, the player's score, and the prize at its end.</summary>
public sealed record PrizeBarData(
    int goal, int amount, IReadOnlyDictionary<string, object?>? prizes = null, bool isLock = false);
