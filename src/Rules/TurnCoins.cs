namespace Kestrane.Rules;

/// <summary>Calculates the coins of a won turn.</summary>
public static class TurnCoins
{
    /// <summary>The lowest and the highest number of coins on a gap.</summary>
    public const int MIN_PER_GAP = 4, MAX_PER_GAP = 7;

    /// <summary>Returns the value of a coin at a level. If the level is missing, the nearest lower level counts, otherwise the lowest one.</summary>
    public static int ValueAt(IReadOnlyDictionary<int, int> values, int level) =>
        values.TryGetValue(level, out int value) ? value
        : values.Where(known => known.Key <= level).DefaultIfEmpty(values.MinBy(known => known.Key)).MaxBy(known => known.Key).Value;

    /// <summary>Returns the coins of a gap, multiplied by the level's coin value and the bet.</summary>
    public static long Won(int gapCoins, int levelValue, int bet)
    {
        if (gapCoins <= 0 || levelValue <= 0 || bet <= 0)
            return 0;

        return (long)Int128.Min((Int128)gapCoins * levelValue * bet, long.MaxValue);
    }
}
